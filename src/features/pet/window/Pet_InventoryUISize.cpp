#include "features/items/bag/sale/BulkSellFilterPopup.h"
#include "features/pet/window/PetServices.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "features/shop/sale/PetShopServices.h"
#include "game/Window.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/Balance.h"
#include "user/account/OfferShorterWait.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

static constexpr int NothingToSellText = 263602;
static constexpr AdRewardType Reward = AdRewardType::EXPAND_PET_INVEN;

void Pet_InventoryUI::AddNewItemSlot() {
    if (DoubleTap::IsSecondHalf()) return; // the first tap may have used a free expansion
    const int price = PetServices::ExpansionPrice();
    if (price == 0) return SendInventoryExpandReq(0);
    if (!HasEnough(PayType::DIA, price)) return SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_FAIL);
    const PopupAction buy = Bound(this, [this, price] {
        if (IsBuyable(PayType::DIA, price, true)) SendInventoryExpandReq(price);
    });
    AskWithPrice(PurchaseTexts::BuyRoom, price, PayType::DIA, buy);
}

void Pet_InventoryUI::SendInventoryExpandReq(int price) {
    const auto answered = [this](const RequestGuard::Answer& answer) {
        if (answer) listUI->Refresh();
    };
    if (PetServices::ExpandInventory(guard, price, answered))
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_SLOT_EXTEND);
}

void Pet_InventoryUI::OnClickAdRewardBtn() { OfferShorterWait(Reward); }

void Pet_InventoryUI::HandleAds(bool isShown) {
    const auto refresh = [this] {
        if (petUI->State() == E_PET_UI_STATE::Main) listUI->Refresh();
    };
    RewardShorterWait(
        Reward, isShown ? this : nullptr, [this] { listUI->UpdateWidgetInfo(); }, refresh);
}

void Pet_InventoryUI::OnClickBulkSellBtn() {
    TurnOnDetailView(false);
    const auto refresh = Bound(this, [this] { listUI->Refresh(); });
    const auto sell = [refresh](const std::vector<int64_t>& serials, std::function<void()> done) {
        SellBulkPets(serials, [=] {
            done();
            refresh();
        });
    };
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BULK_SELL,
                                   std::make_shared<Popup_Bulk_Sell_Filter2>(E_BULK_SELL_TYPE::PET, sell, refresh));
}

/// Skips pets that have been locked, equipped, used in the house or lost in the meantime.
void Pet_InventoryUI::SellBulkPets(const std::vector<int64_t>& selectedList, std::function<void()> futureCallback) {
    std::vector<int64_t> serials;
    for (const int64_t serial : selectedList) {
        const Pet pet = AccountDataManager::Instance()->AccountPet().GetPetBySeq(serial);
        if (pet && !pet->IsLocked() && !pet->IsUsedForHousing()) serials.push_back(serial);
    }
    if (serials.empty()) return OrvaneUIManager::YesPopup(NothingToSellText);
    PetShopSellService::SellPet(serials, [futureCallback](const RequestGuard::Answer& answer) {
        if (answer) futureCallback();
    });
}
