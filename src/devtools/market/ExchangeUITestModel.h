#pragma once
#include "engine/SceneObject.h"
#include "features/market/data/ExchangeUIModel.h"

class GSObject;

/// Answers a market window without a server: a second later, with made-up offers.
class ExchangeUITestModel : public Component, public IExchangeUIModel {
public:
    static constexpr int MaxPage = 4, MaxSettlePage = 4;
    bool destroySelf = false; // its window has gone; it follows with its last answer
    Ref<IExchangeUI> exchangeUI;

    bool IsBusy() const override { return isProcessingPacket; }
    void OnUIDestroy() override;
    void RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                           E_ITEM_DETAIL_TYPE detailType, bool needReset) override;
    void RequestItemList(int groupID, uint8_t itemType, int page, uint8_t grade, uint8_t sortType,
                         bool needReset) override;
    void RequestMyMarketList(uint8_t infoType, int page, bool needReset) override;
    static std::shared_ptr<GSObject> GetRandomProductItemData(int id); // an offer of that item, as a server tells it

private:
    Routine REQUEST_MARKET_SEARCH(std::string searchName, uint8_t itemType, uint8_t subType, int page);
    Routine REQUEST_USER_MARKET_LIST(int id, uint8_t itemType, int page);
    Routine REQUEST_MY_MARKET_LIST(int page);
    void EndRequest();
    bool isProcessingPacket = false;
};
