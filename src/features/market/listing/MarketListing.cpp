/*
 * Takes one thing through the steps of a listing, each started by the answer to the one before.
 * Begin stores the thing and the callback, CountListings asks for the player's listings,
 * ProcessMyProductDatas opens the price popup, AskAgain opens the confirmation, and its callback
 * sends the request. The model reports back to this object through the IExchangeUI methods. A step
 * that refuses ends the chain without calling onAnswered.
 */
#include "features/market/listing/MarketListing.h"

#include "features/market/MostListings.h"
#include "features/market/data/ExchangableItem.h"
#include "features/market/listing/ExchangeRegistPopups.h"
#include "game/Window.h"
#include "game/menu/MenuActions.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

static constexpr int OneAtATimeText = 263348;

/// The text that explains why the thing can't be sold now; 0 if it can.
static int RefusalOf(const ExchangableItem& thing) {
    constexpr int lockedItemText = 269667, wornItemText = 269668, inHouseText = 269669, lockedPetText = 269670,
                  wornPetText = 269671;
    // The order sets which reason is told: something both locked and worn is reported as locked.
    if (const auto& item = thing.item)
        return item->isLocked() == true ? lockedItemText : item->IsEquipped() ? wornItemText : 0;
    // Things that are neither item nor pet are not refused here.
    if (!thing.pet) return 0;
    const UserPetData& pet = *thing.pet;
    if (pet.IsUsedForHousing() || pet.IsPlacedInHouse()) return inHouseText;
    return pet.IsLocked() ? lockedPetText : pet.IsEquipped() ? wornPetText : 0;
}

void MarketListing::Begin(std::shared_ptr<ExchangableItem> wanted, std::function<void(bool)> then) {
    constexpr int armedPetText = 269672;
    // All these tests come before the members are set, so a refused call leaves a listing under
    // way as it was.
    if (Protocol::REQUEST_USER_MARKET_REG->IsRequesting()) return OrvaneUIManager::YesPopup(OneAtATimeText);
    if (const int refusal = RefusalOf(*wanted)) return OrvaneUIManager::YesPopup(refusal);
    if (model.IsBusy()) return;
    thing = std::move(wanted);
    onAnswered = std::move(then);
    const bool isArmed = thing->pet && thing->pet->m_nItemId > 0;
    if (isArmed) OrvaneUIManager::YesNoPopup(cText::GetText(armedPetText), Bound(this, [this] { CountListings(); }));
    else CountListings();
}

/// Checks that the player doesn't have too many listings.
void MarketListing::CountListings() {
    if (!MenuActions::RefuseMarket() && !model.IsBusy()) model.RequestMyMarketList(0, 1, true);
}

bool MarketListing::HasPlace(int listed) {
    constexpr int tooManyText = 263349;
    // `listed` counts what is there already, so one below MostListings still passes and
    // MostListings itself doesn't.
    if (listed >= MostListings) OrvaneUIManager::YesPopup(tooManyText);
    return listed < MostListings;
}

void MarketListing::ProcessMyProductDatas(const std::vector<MyProductData>& listed, bool) {
    if (HasPlace(static_cast<int>(listed.size()))) AskForPrice();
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
    // Count and price are copied into the callback, but `thing` is read from the member when the
    // player confirms.
    request->registReqEventHandler = Bound(this, [=, this] {
        // Checked at the moment of confirming; gold equal to the fee is enough.
        if (OwnData().Gold() < BasisType::MARKET_ELLY_FEES->GetInt())
            return OrvaneUIManager::YesPopup(PurchaseTexts::TooLittleGold);
        // Price goes before count here, the reverse of the popup's callback.
        model.RequestRegistProduct(thing->Seq, static_cast<uint8_t>(thing->ItemType), price, count);
    });
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE_REGISTER_POPUP, request);
}

void MarketListing::ProcessRegProduct(bool isSuccess, int64_t) {
    if (onAnswered) onAnswered(isSuccess);
}
