/*
 * Connects the pad and the buttons, which outlive the HUD, with the controller view that fits the
 * screen. LoadView detaches the old views, creates one for landscape and one for portrait and
 * binds the current one; SyncToScreenMode changes over when the screen turns.
 * BeforePlacementDestroy detaches everything before the views go away. Events of the game, the UI
 * and the hero release the pad and set the conditions under which the guide may show its hints.
 */
#include "game/character/player/UIInputManager.h"

#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/ControllerView.h"
#include "game/character/player/controls/VPadView.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Singleton.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static PerRun<ManagerState> state;

Ref<UIInputManager> UIInputManager::Instance() {
    return static_cast<UIInputManager*>(FindOrCreateManager(*state, TypeOf<UIInputManager>(), nullptr));
}

// Without this, Instance would go on returning the destroyed manager.
void UIInputManager::OnDestroy() { ForgetManager(*state, this); }

void UIInputManager::OnWake() {
    const auto StartAttack = [this] { guide.attackButtonCondition = false; };
    const auto StopAttack = [this] { guide.attackButtonCondition = true; };
    attackButton.OnDown.Add(this, StartAttack);
    attackButton.OnUp.Add(this, StopAttack);
    // The position in the array is the button's number. Those from PetSkills on are initialised
    // differently from the ones for pet skills.
    for (int i = 0; SkillButtonViewLayer & button : skillButton) {
        button.Init(i, i >= PetSkills, [](int, SkillButtonViewLayer::Event) {
            OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SKILLTREE_EQUIP);
        });
        // Releasing a skill button prevents the hint for the attack button: a player who uses skills doesn't need it.
        button.OnDown.Add(this, StopAttack);
        button.OnUp.Add(this, StartAttack);
        i++;
    }
}

// Called with the first views: before that, there is nothing to release, and there are no hints.
void UIInputManager::Subscribe() {
    // LoadView calls this for each new HUD, but a second subscription would run the handlers
    // twice.
    if (std::exchange(isSubscribed, true)) return;
    GameSceneManager::Instance()->OnStartSceneChange.Add(this, [this](const GameScene*) { vPad.ButtonRelease(); });
    const auto followOption = [this] { vPad.SetDynamicController(!UserGameSettings::FloatingJoystick()); };
    UserGameSettings::OnSetFloatingJoystick().Add(this, followOption);
    // The event reports later changes only, so the current option is applied once by hand. The
    // guide's condition at the end is handled the same way.
    followOption();
    const auto world = GameSettingsManager::Instance();
    world->OnStartMapChange.Add(&vPad, &VPad::ButtonRelease);
    world->OnProcessAfterMapChangeComplete.Add(this, [this] { guide.OnMapChanged(); });
    const auto characters = CharacterManager::Instance();
    characters->OnCreatePlayerCharacter.Add(this, &UIInputManager::BindCharacterEvent);
    characters->OnRemoveCharEvent.Add(this, &UIInputManager::ReleaseCharacterEvent);
    OrvaneUIManager::Instance()->OnAfterChangeUI.Add(this, [this] { guide.UpdateUICondition(); });
    guide.UpdateUICondition();
}

IMPLEMENT_HOOK(EnableControls, [](bool on) { UIInputManager::Instance()->SetInput(on); });

void UIInputManager::SetInput(bool on) {
    // Released whether input is turned on or off, so that a direction held before the change
    // doesn't stay in effect.
    vPad.ButtonRelease();
    isEnabled = on;
}

ButtonControllerHandler* UIInputManager::GetUIItemHandler(BattlefieldButtonTag tag) {
    switch (tag) {
    case BattlefieldButtonTag::JumpBtn: return &jumpButton;
    case BattlefieldButtonTag::AttackBtn: return &attackButton;
    case BattlefieldButtonTag::SkillBtn1: return &skillButton[0];
    case BattlefieldButtonTag::SkillBtn2: return &skillButton[1];
    case BattlefieldButtonTag::SkillBtn3: return &skillButton[2];
    }
    // Tags without a button here give null, so callers must check the result.
    return nullptr;
}

void UIInputManager::SetActiveControllerExceptVPad(bool value) {
    attackButton.SetActiveButton(value);
    jumpButton.SetActiveButton(value);
    // The buttons after those for pet skills keep their state.
    for (auto& button : std::span(skillButton).first<PetSkills>()) button.SetActiveButton(value);
}

// The views.

void UIInputManager::LoadView(BFUIPlacement& placement) {
    Subscribe();
    guide.ReadSettings();
    input.SetActive(true);
    // The buttons must let go of the previous views before new ones are bound.
    ResetLayer();
    // Gives null if the view can't be created; BindView then leaves the buttons without a view.
    const auto load = [&](const char* name, BFUIPlacement::LayoutType layout) {
        const auto view = BattleFieldUI::InstantiateObject<ControllerView>(name, placement.Slots(layout).controller);
        if (view) view->Init();
        return view;
    };
    // Both views are created now, so turning the screen only needs a new binding.
    landControllerView = load("LandscapeControllerView", BFUIPlacement::LayoutType::Landscape);
    portControllerView = load("PortraitControllerView", BFUIPlacement::LayoutType::Portrait);
    BindView();
}

void UIInputManager::BindView() {
    // Stored even if the view is missing, because SyncToScreenMode compares with it to see whether
    // the screen has turned.
    isLandscapeView = ScreenWrapper::UseLandscapeView();
    const auto view = isLandscapeView ? landControllerView : portControllerView;
    if (!view) return;
    vPad.BindView(view->VPad);
    attackButton.BindView(view->AttackButton);
    jumpButton.BindView(view->JumpButton);
    // The view needs at least as many skill buttons as the array, since `at` throws otherwise.
    for (size_t i = 0; i < skillButton.size(); i++) skillButton[i].BindView(view->SkillButtons.at(i));
}

void UIInputManager::SyncToScreenMode(BFUIPlacement&) {
    if (ScreenWrapper::UseLandscapeView() != isLandscapeView) BindView();
}

void UIInputManager::BeforePlacementDestroy() {
    // Detach first, while the views still exist, and only then forget them.
    ResetLayer();
    landControllerView = portControllerView = nullptr;
}

void UIInputManager::ResetLayer() {
    vPad.ButtonRelease(); // otherwise the hero would keep walking
    vPad.ResetLayer();
    attackButton.ResetLayer();
    jumpButton.ResetLayer();
    for (auto& button : skillButton) button.ResetLayer();
}

// The hero.

void UIInputManager::BindCharacterEvent() {
    // A new hero starts with both conditions met, whatever the previous one was doing.
    guide.autoCondition = guide.attackButtonCondition = true;
    AutoPlay& autoPlay = *OwnCharacter()->playerAI;
    // Removing the handlers first avoids having them twice if the event is raised again for the
    // same hero.
    autoPlay.OnAutoStart.RemoveOwner(this);
    autoPlay.OnAutoEnd.RemoveOwner(this);
    autoPlay.OnAutoStart.Add(this, [this](AUTO_TYPE) { ShowAutoPlay(true); });
    autoPlay.OnAutoEnd.Add(this, [this] { ShowAutoPlay(false); });
}

void UIInputManager::ReleaseCharacterEvent(int cid) {
    // The event is raised for other characters, too, and their leaving must not change the hero's
    // controls.
    if (!IsOwnCharacter(cid)) return;
    // If the hero disappears while the button is held or auto play is on, the conditions would
    // otherwise stay unmet and the buttons grey.
    guide.attackButtonCondition = true;
    ShowAutoPlay(false);
}

void UIInputManager::ShowAutoPlay(bool on) {
    // Hints are held back while the hero acts alone. Only the attack and jump buttons are dimmed;
    // the skill buttons keep their colour.
    guide.autoCondition = !on;
    const Color tint = on ? Color{0.5f, 0.5f, 0.5f, 1} : Color{};
    attackButton.SetColor(tint);
    jumpButton.SetColor(tint);
}
