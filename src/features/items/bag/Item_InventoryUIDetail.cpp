#include "engine/DateTime.h"
#include "features/detail/CommonDetail.h"
#include "features/items/bag/ItemServices.h"
#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/bag/Item_Inventory_MainUI.h"
#include "features/items/improve/puzzle/PuzzleService.h"
#include "features/items/use/CommonDetailPresenter.h"
#include "features/market/data/ExchangableItem.h"
#include "features/market/listing/MarketListing.h"
#include "features/shop/npc/ItemShopServices.h"
#include "features/shop/sale/SaleTexts.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/guild/GuildActivities.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/CanWear.h"
#include "user/items/CommonUtilItems.h"
#include "user/items/UserItemData.h"
#include "user/requests/CostumeWindows.h"
#include "user/slots/CommonUtilRewards.h"

static constexpr int RegisterText = 263955, HealthText = 263521, OtherJobText = 260494, OtherGenderText = 260495,
                     LowLevelText = 263013, UnlockFirstText = 263949;

void Item_InventoryUI::ShowDetails(const Item& item, bool enableMainButton) {
    CommonDetail::Instance()->Show(
        item, GetCDViewSetting(*item, enableMainButton),
        Bound(this, [this](const CommonDetailEvent& event) { CommonDetailEventHandler(event); }));
    mainUI->Hide();
}

void Item_InventoryUI::ShowTitleDetails(const Item& item) {
    // Hide the old details, whose buttons would apply to another item, until it is known whether the title is owned.
    CommonDetail::Instance()->Hide();
    ShowOrUpdateMainUI();
    using TitleBits = UserCharacterData::TitleBits;
    const auto told = [this, item](bool isAchieved) {
        if (nowShowingItem == item) ShowDetails(item, !isAchieved);
    };
    const auto come = [this, item, told](const TitleBits& titles) {
        if (!titles || nowShowingItem != item) return;
        UserCharacterData::CheckAlreadyAchievedTitle(titles, item->m_Data->m_nMinValue, Bound(this, told));
    };
    OwnData().GetAchievedTitleInfo(Bound(this, come));
}

CommonDetailViewSetting Item_InventoryUI::GetCDViewSetting(const UserItemData& item, bool enableMain) {
    using enum CustomCDEventType;
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    const auto text = [&](bool enabled, int caption, CustomCDEventType event) {
        setting.AddButton(true, setting.Text, enabled, cText::GetText(caption), event);
    };
    const ItemGameData* data = item.m_Data;
    if (data && item.IsEquipable() && !data->m_bMaterialCostume()) {
        if (data->m_eItemBaseType != ItemBaseType::PET_EQUIP_ITEM)
            item.IsEquipped() ? text(enableMain, ButtonTexts::TakeOff, Unequip)
                              : text(enableMain, ButtonTexts::Equip, Equip);
        if (!item.IsEquipped() && item.IsCostume() && data->book_category >= 1 &&
            CustomConfig::ContentsActivationSetting()->OpenCostumeBook())
            setting.AddPinkButton(true, setting.Text, enableMain, cText::GetText(RegisterText), Regist);
    } else if (data && data->IsConsume()) {
        const bool isFood = data->m_eItemBaseType == ItemBaseType::FOOD_ITEM;
        const bool isHungry = !isFood || OwnData().CanEatFoodTime < DateTime::UtcNow();
        // Bags of blue diamonds have no consume type in the table, and couldn't be opened otherwise.
        const bool isUsed =
            data->consumeType() == ConsumeType::Use || data->m_eItemBaseType == ItemBaseType::BLU_DIA_ITEM;
        if (isUsed) text(enableMain && isHungry, ButtonTexts::Use, Use);
        if (data->consumeType() == ConsumeType::Open) text(enableMain, ButtonTexts::Open, Open);
        if (isFood) text(true, HealthText, HealthStat);
    }
    setting.AddButton(false, setting.Icon, false, "c_icon_107", Sell);
    lockButtonIndex = setting.AddLock(item.isLocked() == true, Lock);
    if (item.canTrade()) setting.AddButton(false, setting.Icon, true, "c_icon_121", Exchange);
    setting.SetDataHandling(true);
    return setting;
}

void Item_InventoryUI::CommonDetailEventHandler(const CommonDetailEvent& event) {
    const Item item = nowShowingItem;
    if (!item) return;
    if (event.eventType == CommonDetailEvent::Close) return TurnOnDetailView(false);
    if (event.eventType == CommonDetailEvent::TypeSpecific) return ChangeSocket(event);
    if (const auto* button = std::any_cast<CustomCDEventType>(&event.userData)) Press(*button, item);
}

void Item_InventoryUI::ChangeSocket(const CommonDetailEvent& event) {
    const auto changed = [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        CommonDetail::Instance()->RefreshSocket();
        ShowList(true);
    };
    if (const auto* in = std::any_cast<CDEventEquipPuzzle>(&event.userData))
        PuzzleService::EquipPuzzle(guard, in->itemData, in->puzzleData, changed);
    if (const auto* out = std::any_cast<CDEventExtractPuzzle>(&event.userData))
        PuzzleService::ExtractPuzzle(guard, out->itemData, out->gradeData, changed);
}

void Item_InventoryUI::Press(CustomCDEventType button, const Item& item) {
    using enum CustomCDEventType;
    switch (button) {
    case Equip: return Wear(item);
    case Unequip: return TakeOff(item);
    case Open:
    case Use: return CommonDetailPresenter::UseConsumableItem(item);
    case Sell: return Item_InventoryUI::Sell(item);
    case Lock: return PressLockBtn(item);
    case Regist: return RegistCostumeBook(item);
    case Exchange:
        if (!listing) listing = std::make_shared<MarketListing>();
        return listing->Begin(std::make_shared<ExchangableItem>(item), [this](bool isListed) {
            if (isListed) TurnOnDetailView(false);
        });
    case HealthStat: return void(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HEALTH));
    }
}

/// Whether the hero can equip the item. If not, tells the player why.
static bool CanWear(const UserItemData& item) {
    const UserCharacterData& own = OwnData();
    const auto refuse = [&](int text) {
        OrvaneUIManager::YesPopup(FilledText(text, {{ReplacingValueType::LEVEL, item.m_nEquipableLevel()}}));
        return false;
    };
    if (!CommonUtil::CanEquip_CheckJob(item.m_Data->m_eJobBaseType)) return refuse(OtherJobText);
    const int gender = item.m_Data->m_nItemGender;
    if (gender != 0 && gender != static_cast<int>(own.Gender)) return refuse(OtherGenderText);
    if (own.Level() < item.m_nEquipableLevel()) return refuse(LowLevelText);
    return CommonUtil::CheckAndNotice_CostumeWeaponCondition(*item.m_Data, true, false, true);
}

/// Whether the hero now wears enough pieces of the item's set to get another bonus.
static bool CompletesSet(const UserItemData& item) {
    const int set = item.m_Data->m_nSetTableId;
    const int pieces =
        static_cast<int>(std::ranges::count_if(OwnData().CharItemInfo.UserItemList(), [&](const auto& each) {
            return each->IsEquipped() && each->m_Data && each->m_Data->m_nSetTableId == set;
        }));
    if (set == 0 || pieces < 2) return false;
    return std::ranges::count(BuffDataManager::Instance()->GetSetTableData(set), pieces, &SetTableData::set_count) > 0;
}

void Item_InventoryUI::Wear(const Item& item) {
    if (IsKeptByMotion() || !CanWear(*item)) return;
    ItemEquipmentService::EquipItemReq(guard, item, [this, item](const RequestGuard::Answer& answer) {
        if (answer && CompletesSet(*item)) item->IsSetOptionOn = true;
        RefreshUI();
    });
}

void Item_InventoryUI::TakeOff(const Item& item) {
    if (IsKeptByMotion()) return;
    ItemEquipmentService::UnequipItemReq(guard, item, [this](const RequestGuard::Answer&) { RefreshUI(); });
}

void Item_InventoryUI::RegistCostumeBook(const Item& item) {
    if (item->isLocked() == true) return OrvaneUIManager::YesPopup(UnlockFirstText);
    TurnOnDetailView(false);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_COSTUME_BOOK_REGIST,
                                   std::make_shared<Window_CostumeBook_Regist>(item));
}

void Item_InventoryUI::PressLockBtn(const Item& item) {
    if (DoubleTap::IsSecondHalf()) return;
    if (const auto locked = item->isLocked()) item->SetLocked(!*locked);
    ShowList(true);
    CommonDetail::Instance()->GetButtonHandle(lockButtonIndex).SetLocked(item->isLocked() == true);
}

void Item_InventoryUI::Sell(const Item& item) {
    if (item->isLocked() == true || item->IsEquipped()) return;
    const int count = item->Pieces();
    const int price = CommonUtil::GetTotalSellPrice(count * item->m_Data->m_nSellPrice, false);
    const auto sold = [this](const RequestGuard::Answer& answer) {
        if (!answer && answer.code != ResultCode::NOT_SELL_ITEM) return;
        TurnOnDetailView(false);
        ShowList(true);
    };
    const PopupAction sell = Bound(
        this, [this, item, sold] { ItemShopSellService::SellItem(item->m_nNo, item->Pieces(), Bound(this, sold)); });
    const PopupAction agreed = Bound(this, [item, sell] {
        if (item->m_Data->m_bIsSoul) OrvaneUIManager::YesNoPopup(cText::GetText(SaleTexts::SoulMarked), sell);
        else sell();
    });
    const std::string name =
        CommonUtil::GetGiftDataToNameAndCount(GiftData(E_GIFT_TYPE::ITEM, item->m_nItemId(), count));
    AskWithPrice(FilledText(SaleTexts::SellOne, {{"{item_name}", name}}), price, PayType::ELLY, agreed);
}
