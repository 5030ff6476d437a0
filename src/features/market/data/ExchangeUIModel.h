#pragma once
#include "features/market/data/ExchangePages.h"
#include "features/market/data/MarketOffers.h"
#include "ground/net/RequestGuard.h"

/// What hears of the market's answers. What it doesn't override it has no use for.
class IExchangeUI {
public:
    virtual ~IExchangeUI() = default;
    virtual void ProcessGroupDatas(const std::vector<GroupData>& groupDatas, bool hasNextPage) {}
    virtual void ProcessItemDatas(const std::vector<std::shared_ptr<IProductData>>& itemDatas, bool hasNextPage) {}
    virtual void ProcessMyProductDatas(const std::vector<MyProductData>& myProductDatas, bool hasNextPage) {}
    virtual void ProcessRegProduct(bool isSuccess, int64_t itemNo) {}
    virtual void ProcessBuyProduct(bool isSuccess, int64_t productSeq) {}
    virtual void ProcessCancelRegProduct(bool isSuccess, int64_t seq, uint8_t itemType) {}
    virtual void ProcessBookmarkProduct(const std::vector<GroupData>& groupDatas) {}
};

/// The one way to the market's server. It asks one thing at a time: what is asked for meanwhile is passed over. Purchases
/// and listings reach the account also when the window has gone.
class ExchangeUIModel {
public:
    explicit ExchangeUIModel(IExchangeUI& exchangeUI) : exchangeUI(exchangeUI) {}
    bool IsBusy() const { return !guard.IsOpen(); }

    // Pages count from 1. One that is known is handed on at once; a reset asks anew.
    void RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                           E_ITEM_DETAIL_TYPE detailType, bool needReset);
    void RequestItemList(int groupID, uint8_t itemType, int page, uint8_t grade, uint8_t sortType, bool needReset);
    void RequestMyMarketList(uint8_t infoType, int page, bool needReset);
    void RequestBookmarkList(const std::vector<int>& groupIDList);

    /// The price is for each of them.
    void RequestRegistProduct(int64_t itemNo, uint8_t itemType, int sellPrice, int sellCount);
    void RequestBuyProduct(int64_t productSeq, uint8_t itemType, int buyPrice);
    void RequestCancelProduct(int64_t regSeq, uint8_t itemType);

    /// What the last page adds: the groups that match, but that nobody sells now.
    std::vector<GroupData> AssembleDummyData(const FirstSearchMetaData& query) const;
    /// The subtype of a group's goods; none for an unknown group.
    static std::optional<uint8_t> GetItemTypeByGroupId(uint8_t itemType, int groupId);

private:
    template <class Query, class Row>
    struct Search; // how a list is asked for
    template <class Query, class Row>
    void Load(ExchangePages<Query, Row>& pages, const Query& query, int page, const Search<Query, Row>& search);

    IExchangeUI& exchangeUI;
    ExchangePages<FirstSearchMetaData, GroupData> groups;
    ExchangePages<SecondSearchMetaData, std::shared_ptr<IProductData>> offers;
    ExchangePages<MyProductMetaData, MyProductData> own;
    RequestGuard guard; // the last: what it still calls is there
};
