/*
 * Previews the feeding of potions to the ring and requests it. Picking an item in the linked list
 * sets the potion and the stepper's maximum; a stepper change turns the count into an experience
 * gain, which ShowRing displays as if it had been applied. The request goes through WeddingManager
 * and nothing here alters the ring: its new state arrives through Follow, whose Refresh resets
 * potion, stepper and preview. SetScreen has to come first, since it supplies the ring and the
 * items to list.
 */
#include "features/marriage/ui/RingLevelUpUI.h"

#include "engine/Format.h"
#include "features/marriage/MarriageTexts.h"
#include "features/marriage/service/MarryRingService.h"
#include "features/marriage/service/RingEXPInfo.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/marriage/ui/LinkedBagList.h"
#include "features/marriage/ui/RingOptionSlot.h"
#include "game/Window.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/controls/QuantityPickers.h"
#include "user/items/UserItemData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(RingLevelUpUI);

static constexpr int GrownRingText = 950019;

void RingLevelUpUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("ringSlotHolder", ringSlotHolder);
    f("potionSlotHolder", potionSlotHolder);
    f("itemDescText", itemDescText);
    f("progressBarPercentText", progressBarPercentText);
    f("expText", expText);
    f("potionNameText", potionNameText);
    f("ringEXPProgressBar", ringEXPProgressBar);
    f("options", options);
    f("stepper", stepper);
    f("levelUpButton", levelUpButton);
}

void RingLevelUpUI::SetScreen(const OpenRequest& data) {
    OrvaneUIPopup::SetScreen(data);
    const auto& request = RequestAs<CreateData>(data);
    showItems = request.Get<std::vector<int>>("SHOW_ITEMS");
    // The empty slot marks the first run; without this test, a repeated SetScreen would register
    // CountChanged again.
    if (!ringSlot) {
        SlotIn(ringSlot, ringSlotHolder);
        SlotIn(potionSlot, potionSlotHolder);
        stepper->OnValueChanged.Add(this, &RingLevelUpUI::CountChanged);
        levelUpButton->Init(this, &RingLevelUpUI::LevelUpRing);
    }
    Refresh(*request.GetValue<const MarryRing*>("RING_DATA"));
}

/// Opens the list in OnStart, so that it is in front of this window.
void RingLevelUpUI::OnStart() {
    // Watches the item as well as the experience, because an upgrade replaces the ring itself.
    Follow(
        this, [] { return std::pair(OwnMarryRing().Item, OwnMarryRing().EXP); },
        [this] { Refresh(OwnMarryRing()); }); // the partner can feed the ring too
    potionList = LinkedBagList::Open(this, showItems,
                                     Bound(this, [this](std::shared_ptr<UserItemData> item) { ChangePotion(item); }));
}

void RingLevelUpUI::Refresh(const MarryRing& ring) {
    // Keeps the address, not a copy, so the ring must stay alive as long as this window uses it.
    currentRing = &ring;
    // Cleared before the stepper is reset, so that a CountChanged raised by the reset previews a
    // gain of 0.
    potion = nullptr;
    potionSlot->Init_TempSlot();
    potionNameText->SetText("");
    stepper->SetMaxCount(0);
    stepper->SetCount(0);
    if (!ring.Item) return OrvaneUIManager::DebugPopup("the ring's item is missing");
    ringSlot->Init(ring.Item);
    ShowRing(0);
    SetLevelUpButton(false);
    // The first Refresh comes from SetScreen, before OnStart has opened the list.
    if (const auto list = As<PopupInventoryListUI>(potionList)) {
        list->CurrentSelectedItem = nullptr;
        list->RefreshItems();
    }
}

void RingLevelUpUI::SetLevelUpButton(bool active) { levelUpButton->SetBlock(!active); }

/// Previews the ring with more experience. Changed values are orange.
void RingLevelUpUI::ShowRing(int gain) {
    const ItemGameData& item = *currentRing->Item;
    const auto changed = [gain](const std::string& text) {
        return gain ? GameObjectUtils::ColorForm(text, HexColor::Orange) : text;
    };
    const RingEXPInfo now = CommonUtil::GetMarryRingLevel(item, currentRing->EXP);
    const int exp = std::min(currentRing->EXP + gain, CommonUtil::GetFullMarryRingExp(item)); // any more would be lost
    const RingEXPInfo then = CommonUtil::GetMarryRingLevel(item, exp);
    // Whole levels gained add 100 each: going from level 3 to level 5 at 40 percent gives 40 + 2 *
    // 100 = 240, which the bar receives as 2.4. At the top level the value is 100, however many
    // levels were gained.
    const float percent = then.IsTop() ? 100 : then.Percent() + static_cast<float>(then.Level - now.Level) * 100;
    expText->SetText(changed(Format("({0:n0})", exp)));
    itemDescText->SetText(FilledText(
        GrownRingText,
        {{"{item_name}", item.m_strName}, {ReplacingValueType::VALUE, changed(std::to_string(then.Level))}}));
    progressBarPercentText->SetText(changed(CommonUtil::GetPercentText(percent, then.IsTop())));
    if (gain) ringEXPProgressBar->SetSimulateValue(percent * 0.01f);
    else ringEXPProgressBar->SetValue(percent * 0.01f);
    // Plus depends on the preview and stops once the chosen count reaches the top level. Minus
    // depends on the real ring, so the count can still be lowered at that point.
    stepper->SetEnablePlusButton(!then.IsTop());
    stepper->SetEnableMinusButton(!now.IsTop());
    // The bonuses depend on the level alone, so a gain within the same level leaves them
    // uncoloured.
    options->Show(item, then.Level, then.Level == now.Level ? nullptr : &HexColor::Orange);
}

// Potion.

int RingLevelUpUI::MaxPotionCount(const ItemGameData& kind) const {
    // A potion that gives no experience would keep the loop below running forever.
    if (kind.m_nMinValue <= 0) return 0;
    int count = 0;
    // Finds the smallest count that reaches the top level, rounding up: if it is 250 experience
    // away and a potion gives 100, the loop passes 0, 1 and 2 and stops at 3. A ring already at
    // the top gives 0.
    while (!CommonUtil::GetMarryRingLevel(*currentRing->Item, currentRing->EXP + count * kind.m_nMinValue).IsTop())
        count++;
    return count;
}

void RingLevelUpUI::ChangePotion(std::shared_ptr<UserItemData> item) {
    if (!item || !item->m_Data || !currentRing->Item) return;
    potion = std::move(item);
    const ItemGameData& kind = *potion->m_Data;
    const int most = std::min<int>(potion->m_nItemCount, MaxPotionCount(kind));
    potionNameText->SetText(kind.m_strName);
    potionSlot->Init(potion);
    stepper->SetCount(0);
    stepper->SetMaxCount(most);
    // Has to follow the stepper calls, since a CountChanged(0) raised by them blocks the button.
    SetLevelUpButton(most > 0);
}

void RingLevelUpUI::CountChanged(int count) {
    // The handler is registered before the first Refresh, and Refresh resets the stepper even for
    // a ring without an item.
    if (!currentRing || !currentRing->Item) return;
    SetLevelUpButton(count != 0);
    ShowRing(potion ? count * potion->m_Data->m_nMinValue : 0);
}

void RingLevelUpUI::LevelUpRing() {
    if (stepper->Count() == 0 || !potion) return;
    if (potion->isLocked().value_or(false)) {
        OrvaneUIManager::YesPopup(MarriageTexts::LockedItem);
        return;
    }
    WeddingManager::Instance()->RequestRingLevelUp(potion->m_nNo, stepper->Count());
}

void RingLevelUpUI::Close() {
    OrvaneUIPopup::Close();
    LinkedBagList::Close(potionList);
}

void RingLevelUpUI::OnDestroy() {
    ReleaseSlot(ringSlot);
    ReleaseSlot(potionSlot);
    OrvaneUIPopup::OnDestroy();
}
