/*
 * Turns an owned item into what a slot draws. Frame, badge and icon come from a temporary
 * ItemSlotShowableData for the item's kind, while outline, texts, timer and marks are read from
 * the shared UserItemData at each call. viewSetting turns on the extras, and some getters build on
 * others: the equipped mark, for instance, also suppresses the centre text.
 */
#include "user/slots/UserItemSlot.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/ItemSlotShowableData.h"

static constexpr int GenderText = 261796;
static constexpr int JobText = 261797;
static constexpr int LevelText = 261798;
static constexpr int WeaponText = 264322;

UserItemSlot::UserItemSlot(std::shared_ptr<UserItemData> itemData) : ItemData(std::move(itemData)) {
    // Reads the member because the parameter has been moved from, and needs a non-null item. The
    // value is copied once and does not follow later changes.
    ActivateEventBuff = ItemData->ActivateEventBuff;
}

int UserItemSlot::GetHashCode() const {
    // The unsigned factors let the products wrap around instead of overflowing a signed int.
    return static_cast<int>(ItemData->InstanceId() * -2087829359u + ShowDeco_Lock() * -1521134295u +
                            ShowDeco_Equiped() - 1430556290u);
}

E_OUTLINE_OPTION UserItemSlot::GetFXOutlineStyle() const {
    using enum E_OUTLINE_OPTION;
    const int ground = ItemData->m_nGrindingCount;
    // A costume wins over any count. Otherwise the highest limit is tested first: 15 and up is
    // YELLOW, 7 to 14 RED, 3 to 6 BLUE.
    return ItemData->IsCostume() ? RAINBOW : ground >= 15 ? YELLOW : ground >= 7 ? RED : ground >= 3 ? BLUE : NONE;
}

bool UserItemSlot::NeedEffect() const { return ItemData->m_Data->Tier >= Tier::UR; }

std::optional<std::string> UserItemSlot::GetBackgroundStyle() const {
    return ItemSlotShowableData(*ItemData->m_Data).GetBackgroundStyle();
}

std::string UserItemSlot::GetGradeStyle() const {
    const ItemGameData& kind = *ItemData->m_Data;
    return kind.m_eItemBaseType == ItemBaseType::ITEM_ETC ? "" : ItemSlotShowableData(kind).GetGradeStyle();
}

UserItemSlot::Icon<int> UserItemSlot::GetIconStyle() const {
    return ItemSlotShowableData(*ItemData->m_Data).GetIconStyle();
}

UserItemSlot::TextStyle UserItemSlot::GetCenterTextStyle() const {
    if (ItemData->m_Data->m_eItemBaseType == ItemBaseType::FOOD_ITEM) return {};
    // ShowDeco_Equiped() depends on showEquiped, so with that setting off a worn item is still
    // checked below.
    if (!viewSetting.showEquipable || ShowDeco_Equiped()) return {};
    using enum CommonSlot::CheckEquipResult;
    switch (CommonSlot::CheckIfEquipable(*ItemData)) {
    case Gender: return {cText::GetText(GenderText)};
    case Job: return {cText::GetText(JobText)};
    case Level: return {cText::GetText(LevelText)};
    case CWeaponCondition: return {cText::GetText(WeaponText)};
    default: return {};
    }
}

UserItemSlot::TextStyle UserItemSlot::GetLowerLeftTextStyle() const {
    const int level = UserItemData::GetEnchantCount(ItemData.get());
    if (level < 1) return {};
    return {.text = "LV." + (level == UserItemData::MaxEnchantCount ? "MAX" : std::to_string(level)),
            .lowerColor = {0.79f, 0.43f, 0.43f, 1}};
}

UserItemSlot::TextStyle UserItemSlot::GetLowerRightTextStyle() const {
    // The grinding count takes precedence over the number of pieces. A single piece shows no
    // number.
    if (const int ground = ItemData->m_nGrindingCount)
        return {"+" + std::to_string(ground), {1, 0.8f, 0, 1}, {0.8f, 0.4f, 0, 1}};
    if (ItemData->Pieces() >= 2) return {std::to_string(ItemData->Pieces())};
    return {};
}

UserItemSlot::TimerStyle UserItemSlot::GetTimerStyle() const {
    const ItemGameData& item = *ItemData->m_Data;
    if (item.m_eItemBaseType == ItemBaseType::FOOD_ITEM) {
        // Without an own hero the time left is zero, so no timer runs.
        const TimeSpan left = FindOwnData() ? FindOwnData()->CanEatFoodTime - DateTime::UtcNow() : TimeSpan();
        return {.doTimer = left.Ticks() > 0, .remainTime = static_cast<float>(left.TotalSeconds())};
    }
    if (!viewSetting.showMegaphoneCooltime || item.m_eItemBaseType != ItemBaseType::MEGAPHONE) return {};
    const TimeSpan left =
        AccountDataManager::Instance()->GetMegaphoneAvailableTime(item.m_nMinValue) - DateTime::UtcNow();
    // Once the megaphone is available there is no timer at all.
    if (left.Ticks() <= 0) return {};
    // "{second}" becomes "{0}", leaving a placeholder for the running timer. The added second
    // turns 0.4 seconds left into 1.4, so the countdown ends one second after the available time.
    return {.doTimer = true,
            .timerTextFormat = FilledText(ValueTexts::Seconds, {{"{second}", "{0}"}}),
            .remainTime = static_cast<float>(left.TotalSeconds() + 1)};
}

bool UserItemSlot::IsShowLowerRightBackPanel() const { return ItemData->m_nGrindingCount > 0; }
bool UserItemSlot::IsShowEnchantable() const { return ItemData->CanGrinding() && !ItemData->CanDestroyGrinding(); }
bool UserItemSlot::ShowDeco_New() const { return ItemData->m_bNew; }
// Writes to the shared item, so other slots that hold the same item see the change too.
void UserItemSlot::SetShowDeco_New(bool isNew) { ItemData->m_bNew = isNew; }
// An item whose lock state is not known counts as unlocked.
bool UserItemSlot::ShowDeco_Lock() const { return ItemData->isLocked().value_or(false); }
bool UserItemSlot::ShowDeco_Equiped() const { return viewSetting.showEquiped && ItemData->IsEquipped(); }

int UserItemSlot::ShowDeco_Arrow() const { return viewSetting.showSpecComparison ? AgainstWorn(*ItemData) : 0; }

int UserItemSlot::AgainstWorn(const UserItemData& item) {
    const ITEM_POS position = item.m_Data->m_eItemPos;
    // Relies on the order of ITEM_POS: only places from WEAPON to EARRING are compared. Without an
    // own hero there is nothing to compare with.
    if (position < ITEM_POS::WEAPON || position > ITEM_POS::EARRING || !FindOwnData()) return 0;
    // an item for another job is no improvement
    if (CommonSlot::CheckIfEquipable(item) == CommonSlot::CheckEquipResult::Job) return 0;
    const auto worn = FindOwnData()->CharItemInfo.GetEquippedItem(position);
    // An empty place counts as an improvement of 1. Otherwise the difference is returned: 120
    // against a worn 100 gives 20, and 90 gives -10.
    return worn ? item.m_nAverageDamageOrDefence() - worn->m_nAverageDamageOrDefence() : 1;
}
