/*
 * Runs one skill slot: its look, its click and its unlocking. Init with the needed slots
 * subscribes to those not learned yet, and CheckFulfillCondition repaints this slot once they all
 * are. A click hands OnClicked a callback into LevelUp, which changes Lv and then fires
 * OnAfterLvUp for the dependent slots and the page. Data, Lv and connectionLine must be set before
 * that Init, which reads them.
 */
#include "features/growth/characteristics/CharacteristicPage.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(CharacteristicSlot);

void CharacteristicSlot::NameFields(Fields& f) {
    f("background", background);
    f("UsedPoint", UsedPoint);
    f("UsedPointBG", UsedPointBG);
    f("SkillName", SkillName);
    f("SlotIcon", SlotIcon);
    f("stateIcon", stateIcon);
    f("NeedLevel", NeedLevel);
    f("LockCover", LockCover);
    f("highLightIcon", highLightIcon);
    f("checkIcon", checkIcon);
}

void CharacteristicSlot::ShowIcon() {
    SlotIcon->SetSprite(OrvaneUIManager::Instance()->SkillIconCollectionData(), Data->icon_in);
}

void CharacteristicSlot::Init() {
    SkillName->SetText(cText::GetText(Data->name_id, "TEXT_ERROR"));
    SkillName->Object().SetActive(true);
    ShowIcon();
    Clear();
}

void CharacteristicSlot::Init(Ref<CharacteristicSlot> first, Ref<CharacteristicSlot> second) {
    needSkillSlot = {first, second};
    SkillName->SetText(cText::GetText(Data->name_id, "TEXT_ERROR"));
    for (const auto& need : needSkillSlot)
        if (first && need && need->Lv == 0) {
            // Removing first keeps a single registration when Init runs again.
            need->OnAfterLvUp.Remove(this, &CharacteristicSlot::CheckFulfillCondition);
            need->OnAfterLvUp.Add(this, &CharacteristicSlot::CheckFulfillCondition);
        }
    if (const auto item = Object().Get<Kit2dUIItem>()) {
        item->OnClick.RemoveOwner(this);
        item->OnClick.Add(this, &CharacteristicSlot::ShowPopup);
    }
    if (Lv != 0) SetLevelData();
    else SetNotLearnedSkill(AreNeedsLearned());
    // Lines start as not learned; the page repaints those of learned slots once all slots are
    // ready.
    RefreshLine(false);
    ShowIcon();
}

bool CharacteristicSlot::AreNeedsLearned() const {
    // Without a first need the skill counts as free of requirements, whatever the second is.
    return !needSkillSlot[0] ||
           std::ranges::none_of(needSkillSlot, [](const auto& need) { return need && need->Lv == 0; });
}

void CharacteristicSlot::ShowPopup() {
    if (OnClicked) OnClicked(this, Bound(this, [this](uint8_t levels) { LevelUp(levels); }));
}

void CharacteristicSlot::LevelUp(uint8_t levels) {
    // Tested before Lv changes, since the lines switch only with the first level.
    if (Lv == 0) RefreshLine(true);
    Lv = static_cast<uint8_t>(Lv + levels);
    // Takes Lv, not Data->level, because Data still points to the row from before.
    ShowLevel(Lv);
    // Comes last because the handlers read the new Lv.
    OnAfterLvUp();
}

void CharacteristicSlot::CheckFulfillCondition() {
    if (std::ranges::any_of(needSkillSlot, [](const auto& need) { return need && need->Lv == 0; })) return;
    // Reached once no need is at level 0; with two needs, the first one learned returns above.
    // Further levels of the needs no longer matter, so the handlers go.
    for (const auto& need : needSkillSlot)
        if (need) need->OnAfterLvUp.Remove(this, &CharacteristicSlot::CheckFulfillCondition);
    if (Lv == 0) SetNotLearnedSkill(true);
}

void CharacteristicSlot::RefreshLine(bool isLearned) {
    for (const auto& bar : connectionLine)
        bar->Get<Kit2dSprite>()->SetSprite(isLearned ? "c_window_188" : "c_window_184");
}

void CharacteristicSlot::Clear() {
    for (const Ref<SceneObject>& part : {Ref(&UsedPoint->Object()), Ref(&UsedPointBG->Object()),
                                         Ref(&stateIcon->Object()), LockCover, highLightIcon, checkIcon})
        part->SetActive(false);
    NeedLevel->SetText("");
}

void CharacteristicSlot::ShowLevel(int level) {
    // Level 3 shows "3/5", and 5 or more shows "MAX".
    const bool isMax = level >= MaxLevel;
    UsedPoint->Object().SetActive(true);
    UsedPointBG->Object().SetActive(true);
    UsedPointBG->SetSprite(isMax ? "c_window_45" : "c_window_185");
    UsedPoint->SetText(isMax ? "MAX" : Format("{0}/5", level));
}

void CharacteristicSlot::SetLevelData() {
    Clear();
    background->SetSprite("c_window_187");
    ShowLevel(Data->level);
}

void CharacteristicSlot::SetNotLearnedSkill(bool learnedNeedSkill) {
    Clear();
    background->SetSprite("c_window_186");
    const auto own = FindOwnData();
    // Without own data the level counts as too low, so the slot stays locked and names the level
    // it needs.
    const bool highEnough = own && own->Level() >= Data->need_level, canLearn = learnedNeedSkill && highEnough;
    LockCover->SetActive(!canLearn);
    stateIcon->Object().SetActive(true);
    stateIcon->SetSprite(canLearn ? "levelup" : "lock");
    if (!highEnough) NeedLevel->SetText(Format("LV.{0}", Data->need_level));
}
