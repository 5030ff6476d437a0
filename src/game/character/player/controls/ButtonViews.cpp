#include "game/character/player/controls/ButtonViews.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/effects/EffectManager.h"
#include "game/effects/ParticleScaler.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/effects/LoopingEffects.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/pets/CommonUtilPets.h"

#include <numbers>

COMPONENT(AttackButtonView);
COMPONENT(JumpButtonView);
COMPONENT(SkillButtonView);

Ref<BoxCollider> ButtonView::GetTouchBox() const { return uiItem->Object().Get<BoxCollider>(); }

void ButtonView::NameFields(Fields& f) {
    HighlightedView::NameFields(f);
    f("uiItem", uiItem);
}

// Attack.

void AttackButtonView::Init() {
    attackButtonImg->Object().SetActive(false);
    uiItem->OnDown.Add(this, [this] { ShowImageAt(uiItem->TouchPos()); });
    uiItem->OnRelease.Add(this, [this] { attackButtonImg->Object().SetActive(false); });
}

void AttackButtonView::ShowImageAt(Vector3 position) {
    SceneObject& image = attackButtonImg->Object();
    image.SetActive(true);
    image.SetPosition({position.x, position.y, image.Position().z});
}

void AttackButtonView::OnFullHighlight() { ShowImageAt(StartHighlightEffect->Position()); }

void AttackButtonView::OnRelease() {
    attackButtonImg->Object().SetActive(false);
    ButtonView::OnRelease();
}

void AttackButtonView::SetColor(Color color) { attackButtonImg->SetColor(color); }

void AttackButtonView::ResetButtonPos() { MoveLocally(attackButtonImg->Object(), {}); }

void AttackButtonView::SetActiveGuidAnimation(bool value) {
    if (std::exchange(doGuideAnimation, value) == value) return;
    elapsedTime = 0;
    if (value) return;
    attackButtonImg->Object().SetActive(false);
    SetColor({});
}

void AttackButtonView::OnFrame() {
    if (!doGuideAnimation) return;
    elapsedTime += Clock::DeltaTime();
    ShowImageAt(controlGuidePos->Position());
    SetColor({1, 1, 1, 0.5f + 0.5f * std::cos(elapsedTime * 2 * std::numbers::pi_v<float> / controlGuideAnimTime)});
}

void AttackButtonView::NameFields(Fields& f) {
    ButtonView::NameFields(f);
    f("attackButtonImg", attackButtonImg);
    f("controlGuidePos", controlGuidePos);
    f("controlGuideAnimTime", controlGuideAnimTime);
}

// Jump.

void JumpButtonView::SetColor(Color color) { buttonSprite->SetColor(color); }

void JumpButtonView::NameFields(Fields& f) {
    ButtonView::NameFields(f);
    f("buttonSprite", buttonSprite);
}

// Skills.

void SkillButtonView::Init() {
    EffectManager::Instance()->CreateUIEffect("UI_FX_SKill_Icon", couplingEffectRoot, false);
    couplingEffectRoot->Add<ParticleScaler>();
    if (plusButton)
        plusButton->OnClick.Add(this, [this] {
            if (onClickPlus) onClickPlus();
        });
}

void SkillButtonView::SetSkill(const SkillData* skillData, bool showPlus) {
    std::shared_ptr<SpriteCollection> collection;
    int icon = 0;
    const bool found = skillData && CommonUtil::GetSkillIconIndex(skillData, collection, icon);
    if (found) iconSprite->SetSprite(collection, icon);
    iconSprite->Object().SetActive(found);
    if (!plusButton) return;
    plusButton->Object().SetActive(!found && showPlus);
    GetTouchBox()->SetEnabled(!plusButton->Object().ActiveSelf()); // the plus button is used instead
}

void SkillButtonView::TogglePlus() {
    if (!plusButton) return;
    SceneObject& plus = plusButton->Object();
    plus.SetActive(!plus.ActiveSelf());
    uiItem->Object().SetActive(plus.ActiveSelf() || iconSprite->Object().ActiveSelf());
}

void SkillButtonView::SetCouplingEffect(bool on) { couplingEffectRoot->SetActive(on); }

void SkillButtonView::SetComboEffect(bool on) {
    comboEffectSprite->SetActive(on);
    comboEffectTweenScale->SetEnabled(on);
}

void SkillButtonView::SetActiveMask(bool on) { mask->SetActive(on); }

void SkillButtonView::SetCooltime(float coolTime) {
    coolTimeText->Object().SetActive(coolTime > 0);
    if (coolTime > 0) coolTimeText->SetText(FormatNumber(coolTime, "0.#"));
}

void SkillButtonView::NameFields(Fields& f) {
    ButtonView::NameFields(f);
    f("iconSprite", iconSprite);
    f.Optional("plusButton", plusButton);
    f("couplingEffectRoot", couplingEffectRoot);
    f("comboEffectSprite", comboEffectSprite);
    f("comboEffectTweenScale", comboEffectTweenScale);
    f("mask", mask);
    f("coolTimeText", coolTimeText);
}
