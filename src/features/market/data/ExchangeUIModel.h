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

/// What answers a market window. The window asks one thing at a time, and hears of it through its IExchangeUI.
class IExchangeUIModel {
public:
    virtual ~IExchangeUIModel() = default;
    virtual bool IsBusy() const = 0;
    virtual void OnUIDestroy() {} // the window closes

    // Pages count from 1. One that is known is handed on at once; a reset asks anew.
    virtual void RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                                   E_ITEM_DETAIL_TYPE detailType, bool needReset) {}
    virtual void RequestItemList(int groupID, uint8_t itemType, int page, uint8_t grade, uint8_t sortType,
                                 bool needReset) {}
    virtual void RequestMyMarketList(uint8_t infoType, int page, bool needReset) {}
    virtual void RequestBookmarkList(const std::vector<int>& groupIDList) {}

    virtual void RequestRegistProduct(int64_t itemNo, uint8_t itemType, int sellPrice, int sellCount) {} // for each
    virtual void RequestBuyProduct(int64_t productSeq, uint8_t itemType, int buyPrice) {}
    virtual void RequestCancelProduct(int64_t regSeq, uint8_t itemType) {}
};

/// The one way to the market's server. It asks one thing at a time: what is asked for meanwhile is passed over.
/// Purchases and listings reach the account also when the window has gone.
class ExchangeUIModel : public IExchangeUIModel {
public:
    explicit ExchangeUIModel(IExchangeUI& exchangeUI) : exchangeUI(exchangeUI) {}
    bool IsBusy() const override { return !guard.IsOpen(); }
    void RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                           E_ITEM_DETAIL_TYPE detailType, bool needReset) override;
    void RequestItemList(int groupID, uint8_t itemType, int page, uint8_t grade, uint8_t sortType,
                         bool needReset) override;
    void RequestMyMarketList(uint8_t infoType, int page, bool needReset) override;
    void RequestBookmarkList(const std::vector<int>& groupIDList) override;
    void RequestRegistProduct(int64_t itemNo, uint8_t itemType, int sellPrice, int sellCount) override;
    void RequestBuyProduct(int64_t productSeq, uint8_t itemType, int buyPrice) override;
    void RequestCancelProduct(int64_t regSeq, uint8_t itemType) override;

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
