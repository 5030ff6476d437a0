/*
 * Fills one day of the attendance board from its table row and describes the item when the box is
 * clicked. The item slot and the effect are obtained from outside, so Clear gives them back both
 * before the slot is filled again and when it is destroyed.
 */
#include "features/events/rewards/RewardSlot.h"

#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "ground/data/tables/events/LoginBonusData.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(RewardSlot);

void RewardSlot::NameFields(Fields& f) {
    f("dayFont", dayFont);
    f("itemCountFont", itemCountFont);
    f("itemName", itemName);
    f("alreadyGO", alreadyGO);
    f("entitySlot", entitySlot);
    f("effectPos", effectPos);
    f("boxItem", boxItem);
}

void RewardSlot::OnWake() { boxItem->OnClick.Add(this, &RewardSlot::OnClickBox); }

void RewardSlot::Init(const LoginBonusData& day, int today) {
    Clear();
    data = &day;
    const bool isReceived = day.day <= today;
    alreadyGO->SetActive(isReceived);
    dayFont->SetText(TextOf(day.day));
    // Counts below 3 are not written out; 1,500 appears as "x1,500".
    itemCountFont->SetText(day.item_count >= 3 ? Format("x{0:n0}", day.item_count) : "");
    itemName->SetText(cText::GetText(day.lid));

    // The icon gets a count of 1, since itemCountFont shows the amount; the description opened by
    // a click uses the real count.
    SlotIn(commonSlot, entitySlot).Init(std::optional(GiftData(static_cast<uint8_t>(day.gift_type), day.gift, 1)));
    commonSlot->FitTo(46);

    // Only days still to come can have an effect.
    const std::string effect = isReceived ? "" : day.GetEffectName();
    if (!effect.empty()) specialEffect = EffectManager::Instance()->CreateUIEffect(effect, effectPos, false);
}

void RewardSlot::OnClickBox() {
    DescribedUI::Instance()->ShowDescribed(
        GiftData(static_cast<uint8_t>(data->gift_type), data->gift, data->item_count), boxItem->TouchPos(), false);
}

void RewardSlot::Clear() {
    ReleaseSlot(commonSlot);
    // The manager can already be gone when this runs from OnDestroy.
    if (const auto effects = EffectManager::Instance(); effects && specialEffect)
        effects->DestroyUIEffect(specialEffect);
    specialEffect = nullptr;
}
