#pragma once
#include "engine/SceneObject.h"
#include "features/market/data/ExchangeUIModel.h"

class GSObject;

/// A model for the market's window that needs no server: it replies with random offers after one second.
class ExchangeUITestModel : public Component, public IExchangeUIModel {
public:
    static constexpr int MaxPage = 4, MaxSettlePage = 4;
    bool destroySelf = false; // the window is closed; destroy this after the last reply
    Ref<IExchangeUI> exchangeUI;

    bool IsBusy() const override { return isProcessingPacket; }
    void OnUIDestroy() override;
    void RequestItemGroups(const std::string& searchName, uint8_t itemType, uint8_t subType, int page,
                           E_ITEM_DETAIL_TYPE detailType, bool needReset) override;
    void RequestItemList(int groupID, uint8_t itemType, int page, uint8_t grade, uint8_t sortType,
                         bool needReset) override;
    void RequestMyMarketList(uint8_t infoType, int page, bool needReset) override;
    // a random offer of this item, as sent by a server
    static std::shared_ptr<GSObject> GetRandomProductItemData(int id);

private:
    Routine REQUEST_MARKET_SEARCH(std::string searchName, uint8_t itemType, uint8_t subType, int page);
    Routine REQUEST_USER_MARKET_LIST(int id, uint8_t itemType, int page);
    Routine REQUEST_MY_MARKET_LIST(int page);
    void EndRequest();
    bool isProcessingPacket = false;
};
