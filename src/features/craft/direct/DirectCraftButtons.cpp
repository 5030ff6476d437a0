#include "features/craft/direct/DirectCraftButtons.h"

#include "engine/Clock.h"
#include "game/Window.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/ValueTexts.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(DirectCraftUITabButton);
COMPONENT(DirectCraftUIItemButton);

// A tab.

void DirectCraftUITabButton::NameFields(Fields& f) {
    f("activeObj", activeObj);
    f("deactiveObj", deactiveObj);
    f("questNoticeMark", questNoticeMark);
    f("nameTexts", nameTexts);
    f.Action("OnClick", &DirectCraftUITabButton::OnClick);
}

void DirectCraftUITabButton::SetData(const CraftTab& newTab) {
    tab = newTab;
    activeObj->SetActive(tab.isSelected);
    deactiveObj->SetActive(!tab.isSelected);
    questNoticeMark->SetActive(tab.hasQuest && !tab.isSelected);
    for (const auto& text : nameTexts) text->SetText(cText::GetText(tab.textID, "TEXT_ERROR"));
}

void DirectCraftUITabButton::OnClick() {
    const auto onTouch = tab.onTouch; // copied, since the callback makes the list reuse this button
    onTouch();
}

// A recipe.

void DirectCraftUIItemButton::NameFields(Fields& f) {
    f("slotRoot", slotRoot);
    f("selectionMask", selectionMask);
    f("lockMask", lockMask);
    f("remainTimePanel", remainTimePanel);
    f("questNoticeMark", questNoticeMark);
    f("nameText", nameText);
    f("remainTimeText", remainTimeText);
    f("remainMakeCountText", remainMakeCountText);
    f.Action("OnClick", &DirectCraftUIItemButton::OnClick);
}

void DirectCraftUIItemButton::SetData(const CraftItem& newItem) {
    item = newItem;
    const MakeData& recipe = *item.info.Data;
    SlotIn(slot, slotRoot).Init(std::optional(MakeService::ProductOf(recipe)));
    slot->FitTo(50);
    nameText->SetText(CommonUtil::GetGiftDataToName(MakeService::ProductOf(recipe)));
    selectionMask->SetActive(item.isSelected);
    questNoticeMark->SetActive(item.hasQuest && !item.isSelected);
    ShowMakeLimit();
    UpdateTimerText();
}

void DirectCraftUIItemButton::ShowMakeLimit() {
    constexpr int limitReachedText = 263478;
    const int limit = item.info.Data->limit_count, left = limit - item.info.MakeCount;
    lockMask->SetActive(limit >= 1 && left <= 0);
    remainMakeCountText->Object().SetActive(limit >= 1);
    remainMakeCountText->SetText(left > 0 ? Format("{0} [f00ff00f]{1}[/c]{2}", cText::GetText(ButtonTexts::Craft), left,
                                                   cText::GetText(ThingTexts::Times))
                                          : cText::GetText(limitReachedText));
}

std::string DirectCraftUIItemButton::RemainingTime(TimeSpan left) {
    const double hours = left.TotalHours();
    const auto say = [](int text, std::string_view unit, double count) {
        return FilledText(text, {{unit, static_cast<int>(count)}});
    };
    if (hours <= 0) return "";
    if (hours > 24) return say(ValueTexts::DaysLeft, ReplacingValueType::DAY, hours / 24);
    return hours > 1 ? say(ValueTexts::HoursLeft, ReplacingValueType::HOUR, hours)
                     : say(ValueTexts::MinutesLeft, ReplacingValueType::MINUTE, hours * 60);
}

void DirectCraftUIItemButton::UpdateTimerText() {
    const auto left = MakeService::TimeLeft(*item.info.Data);
    remainTimePanel->SetActive(left.has_value());
    if (left) remainTimeText->SetText(RemainingTime(*left));
}

void DirectCraftUIItemButton::OnFrame() {
    if (!item.info.Data || (timer -= Clock::DeltaTime()) >= 0) return;
    timer = 1;
    UpdateTimerText();
}

void DirectCraftUIItemButton::OnClick() {
    const auto onTouch = item.onTouch;
    onTouch();
}

void DirectCraftUIItemButton::OnDestroy() { ReleaseSlot(slot); }
