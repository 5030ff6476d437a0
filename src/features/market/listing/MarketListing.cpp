#include "features/market/listing/MarketListing.h"
#include "ground/ui/framework/manager/UIControlType.h"

#include "features/market/data/ExchangableItem.h"
#include "features/market/listing/ExchangeRegistPopups.h"
#include "game/Window.h"
#include "ground/data/tables/constants/BasisType.h"

static constexpr int TooManyText = 263349, NoFeeText = 260416, OneAtATimeText = 263348;

void MarketListing::Begin(std::shared_ptr<ExchangableItem> wanted, std::function<void()> then) {
    if (isOnItsWay) return void(OrvaneUIManager::YesPopup(cText::GetText(OneAtATimeText)));
    if (model.IsBusy()) return;
    thing = std::move(wanted);
    onListed = std::move(then);
    model.RequestMyMarketList(0, 1, true); // there may be too many
}

void MarketListing::ProcessMyProductDatas(const std::vector<MyProductData>& listed, bool) {
    if (std::ssize(listed) >= MostListings) OrvaneUIManager::YesPopup(cText::GetText(TooManyText));
    else AskForPrice();
}

void MarketListing::AskForPrice() {
    const auto request = std::make_shared<ExchangeRegistSetting>();
    request->thing = thing;
    request->registReqEventHandler = Bound(this, [this](int count, int price) { AskAgain(count, price); });
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE_REGISTER_SETTING, request);
}

void MarketListing::AskAgain(int count, int price) {
    const auto request = std::make_shared<ExchangeRegist>();
    request->thing = thing;
    request->count = count;
    request->pricePerEach = price;
    request->registReqEventHandler = Bound(this, [=, this] {
        if (OwnData().Gold() < BasisType::MARKET_ELLY_FEES->GetInt())
            return void(OrvaneUIManager::YesPopup(cText::GetText(NoFeeText)));
        isOnItsWay = true;
        model.RequestRegistProduct(thing->Seq, static_cast<uint8_t>(thing->ItemType), price, count);
    });
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE_REGISTER_POPUP, request);
}

void MarketListing::ProcessRegProduct(bool isSuccess, int64_t) {
    isOnItsWay = false;
    if (isSuccess && onListed) onListed();
}
