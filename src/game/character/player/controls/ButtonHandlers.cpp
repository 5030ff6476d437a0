#include "game/character/player/controls/ButtonHandlers.h"

#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"

static constexpr int NoSkillChangeHereText = 264058;

void ButtonControllerHandler::BindObj(Ref<ButtonView> view) {
    if (bound) {
        Kit2dUIItem& item = *bound->GetUIItem();
        for (Signal<>* event : {&item.OnDown, &item.OnUp, &item.OnRelease}) event->RemoveOwner(this);
        bound->OnRelease();
        if (item.IsPressed()) { // report the release now, as this view can't do so later
            OnUp();
            OnRelease();
        }
    }
    bound = view;
    ShowHighlightOn(view);
    if (!view) return;
    view->Object().SetActive(isActive);
    Kit2dUIItem& item = *view->GetUIItem();
    item.OnDown.Add(this, [this] { OnDown(); });
    item.OnUp.Add(this, [this] { OnUp(); });
    item.OnRelease.Add(this, [this] { OnRelease(); });
}

void ButtonControllerHandler::SetActiveButton(bool value) {
    isActive = value;
    if (bound) bound->Object().SetActive(value);
}

bool ButtonControllerHandler::IsPressed() const { return bound && bound->GetUIItem()->IsPressed(); }
bool ButtonControllerHandler::IsLifted() const { return IsPressed() && bound->GetUIItem()->IsLifted(); }

Ref<SceneObject> ButtonControllerHandler::RootObject() const { return bound ? &bound->Object() : nullptr; }

// Attack.

void AttackButtonViewLayer::ResetLayer() {
    ResetHandler();
    color = {};
}

void AttackButtonViewLayer::BindView(Ref<AttackButtonView> view) {
    if (!Bind(view)) return;
    view->ResetButtonPos();
    view->SetActiveGuidAnimation(guides);
    view->SetColor(color);
}

void AttackButtonViewLayer::ResetButtonPos() {
    if (curView) curView->ResetButtonPos();
}

// Jump.

void JumpButtonViewLayer::ResetLayer() {
    ResetHandler();
    color = {};
}

void JumpButtonViewLayer::BindView(Ref<JumpButtonView> view) {
    if (Bind(view)) view->SetColor(color);
}

// Skills.

void SkillButtonViewLayer::Init(int index, bool withPlus, std::function<void(int, Event)> handler) {
    id = index;
    showPlus = withPlus;
    viewEventHandler = std::move(handler);
}

void SkillButtonViewLayer::ResetLayer() {
    ResetHandler();
    shown = {};
    showHighlighting = false;
}

void SkillButtonViewLayer::BindView(Ref<SkillButtonView> view) {
    if (!Bind(view)) return;
    view->OnBind(Bound(this, [this] { OnClickPlus(); }));
    view->SetSkill(shown.skillData, showPlus);
    view->SetCouplingEffect(shown.isCoupling);
    view->SetComboEffect(shown.isCombo);
    view->SetActiveMask(shown.showMask);
    view->SetCooltime(shown.coolTime);
}

void SkillButtonViewLayer::SetSkill(const SkillData* skillData) {
    if (std::exchange(shown.skillData, skillData) != skillData && curView) curView->SetSkill(skillData, showPlus);
}

void SkillButtonViewLayer::OnClickPlus() {
    if (Lessons::isPlayingTutorial()) return;
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene != GameScene::House && scene != GameScene::MultiDungeon && scene != GameScene::LocalDungeon)
        viewEventHandler(id, Event::OnClickPlus);
    else WarnInField(NoSkillChangeHereText);
}
