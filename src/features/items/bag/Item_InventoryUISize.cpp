#include "engine/Clock.h"
#include "features/items/bag/ItemServices.h"
#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/bag/sale/BulkSellFilterPopup.h"
#include "features/shop/sale/SaleTexts.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/Balance.h"
#include "user/account/OfferShorterWait.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

static constexpr int NothingToSellText = 263601;

/// The current price of the next slots. It depends on the remaining waiting time, rounded up to whole units.
static int ExpansionPrice(const UserCharacterData& own) {
    const float passed = (Clock::RealTime() - own.inven_remain_milli_rcv_time) * 1000;
    const int64_t left = own.inven_remain_milli - static_cast<int>(passed);
    const int unit = BasisType::INVEN_EXPAND_MILLISEC->GetInt();
    if (left <= 0 || unit <= 0) return 0;
    return static_cast<int>(std::ceil(static_cast<float>(left) / unit)) * BasisType::INVEN_EXPAND_DIA->GetInt();
}

void Item_InventoryUI::AddNewItemSlot() {
    if (DoubleTap::IsSecondHalf()) return; // the first tap may have used a free expansion
    const int price = ExpansionPrice(OwnData());
    if (price == 0) return SendInventoryExpandReq(0);
    if (!HasEnough(PayType::ELLY, price)) return SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_FAIL);
    const PopupAction buy = Bound(this, [this, price] { SendInventoryExpandReq(price); });
    AskWithPrice(PurchaseTexts::BuyRoom, price, PayType::ELLY, buy);
}

void Item_InventoryUI::SendInventoryExpandReq(int price) {
    const auto answered = [this](const RequestGuard::Answer& answer) {
        if (answer) ShowList(true);
    };
    if (ItemInventoryService::ExpandInventory(guard, price, answered))
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_SLOT_EXTEND);
}

// Watching an ad shortens the waiting time.

static constexpr AdRewardType reward = AdRewardType::EXPAND_ITEM_INVEN;

void Item_InventoryUI::OnClickAdRewardBtn() { OfferShorterWait(reward); }

void Item_InventoryUI::HandleAds(bool isShown) {
    const auto refresh = [this] {
        if (isShowing) listUI->UpdateWidgetInfo();
    };
    RewardShorterWait(reward, isShown ? this : nullptr, refresh, refresh);
}

void Item_InventoryUI::OnClickBulkSellBtn() {
    TurnOnDetailView(false);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BULK_SELL,
                                   std::make_shared<Popup_Bulk_Sell_Filter2>(E_BULK_SELL_TYPE::ITEM, SellBulkItems));
}

/// Skips items that have been locked, equipped or lost in the meantime.
void Item_InventoryUI::SellBulkItems(const std::vector<int64_t>& selectedList, std::function<void()> futureCallback) {
    std::vector<ItemShopSellService::Amount> amounts;
    bool hasSoul = false;
    for (const int64_t serial : selectedList) {
        const auto item = OwnData().CharItemInfo.GetUserItemByTempKey(serial);
        if (!item || !item->m_Data || item->isLocked() == true || item->IsEquipped()) continue;
        hasSoul |= item->m_Data->m_bIsSoul;
        amounts.push_back({serial, item->Pieces()});
    }
    const auto sell = [amounts, futureCallback] {
        ItemShopSellService::SellBulkItem(amounts, [futureCallback](const RequestGuard::Answer& answer) {
            // some of the items may have been sold even if the server refused others
            if (answer || answer.code == ResultCode::NOT_SELL_ITEM) futureCallback();
        });
    };
    if (amounts.empty()) OrvaneUIManager::YesPopup(NothingToSellText);
    else if (hasSoul) OrvaneUIManager::YesNoPopup(cText::GetText(SaleTexts::SoulMarked), sell);
    else sell();
}
