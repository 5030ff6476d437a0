#pragma once
#include "features/market/data/ExchangePages.h"
#include "features/market/data/MarketOffers.h"
#include "ground/net/RequestGuard.h"

/// Receives the market's replies. Override only what you need.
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

/// The data source of a market window. It handles one request at a time, and returns results through an IExchangeUI.
class IExchangeUIModel {
public:
    virtual ~IExchangeUIModel() = default;
    virtual bool IsBusy() const = 0;
    virtual void OnUIDestroy() {} // called when the window closes

    // Pages start at 1. Cached pages are returned immediately, unless needReset clears the cache.
    virtual void RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                                   E_ITEM_DETAIL_TYPE detailType, bool needReset) {}
    virtual void RequestItemList(int groupID, uint8_t itemType, int page, uint8_t grade, uint8_t sortType,
                                 bool needReset) {}
    virtual void RequestMyMarketList(uint8_t infoType, int page, bool needReset) {}
    virtual void RequestBookmarkList(const std::vector<int>& groupIDList) {}

    // price per piece
    virtual void RequestRegistProduct(int64_t itemNo, uint8_t itemType, int sellPrice, int sellCount) {}
    virtual void RequestBuyProduct(int64_t productSeq, uint8_t itemType, int buyPrice) {}
    virtual void RequestCancelProduct(int64_t regSeq, uint8_t itemType) {}
};

/// Sends all market requests to the server, one at a time; further requests are ignored until the reply arrives.
/// Purchases and listings change the account even if the window has closed.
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

    /// Added to the last page: groups that match the search, but have no offers now.
    std::vector<GroupData> AssembleDummyData(const FirstSearchMetaData& query) const;
    /// The subtype of a group's goods; nullopt for an unknown group.
    static std::optional<uint8_t> GetItemTypeByGroupId(uint8_t itemType, int groupId);

private:
    template <class Query, class Row>
    struct Search; // how to request and read a list
    template <class Query, class Row>
    void Load(ExchangePages<Query, Row>& pages, const Query& query, int page, const Search<Query, Row>& search);

    IExchangeUI& exchangeUI;
    ExchangePages<FirstSearchMetaData, GroupData> groups;
    ExchangePages<SecondSearchMetaData, std::shared_ptr<IProductData>> offers;
    ExchangePages<MyProductMetaData, MyProductData> own;
    RequestGuard guard; // must be the last member, since its callbacks use the other members
};
