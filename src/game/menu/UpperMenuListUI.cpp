/*
 * Lays out the upper menu's buttons for one of three states and handles taps on them. Init binds
 * the buttons and must run before the menu is used. A tap goes through BtnEventProcess, which
 * either toggles a side strip or passes the type to RunAction. State changes set the state first
 * and then call Repaint, which hides all rows and shows those of the new state.
 * UpdateActiveButtons and the skill tree hint are refreshed by signals that BeforeDestroy removes
 * again.
 */
#include "game/menu/UpperMenuListUI.h"

#include "engine/Clock.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/FieldEvents.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/menu/MenuEntries.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

#include <ranges>

COMPONENT(UpperMenuListUI);
static const bool hasUpperMenuSetting = OrvaneUISettings::Holds<UpperMenuListUI::Setting>();

static constexpr int PvpOpenText = 261483;
static constexpr int SkillPages = 6;

static bool Holds(const UpperMenuListUI::VisibleButton& row, const Ref<SceneObject>& button) {
    return std::ranges::count(row, button) > 0;
}
// If this is false, Init takes the PVP button out of the open rows and SetPVPOpen does nothing.
static bool HasPvp() { return BasisType::PVP_LOCK->GetInt() > 0; }

Ref<SceneObject> UpperMenuListUI::ButtonOf(ButtonType type) const {
    return menuExpansionButton->Parent()->Find(EnumName(type));
}

void UpperMenuListUI::Init() {
    // Without a stored setting, the default distances stay in use. The cast relies on
    // Setting::Kind belonging to this Setting type.
    if (const auto* setting = OrvaneUIManager::GetUISetting(Setting::Kind))
        distances = *static_cast<const Setting*>(setting);
    // Starts at 1 to skip Empty and stops at the first number without a name, so the enum's values
    // must stay consecutive. Types without a button in the template are passed over.
    for (int i = 1; !EnumName(ButtonType{i}).empty(); i++) {
        const auto button = ButtonOf(ButtonType{i});
        if (!button) continue;
        button->Get<Kit2dUIItem>()->OnClick.Add(this, [this, i] { BtnEventProcess(ButtonType{i}); });
        const auto caption = button->GetInChildren<CustomTextMesh>(true);
        if (const std::string name = GetBtnTextName(ButtonType{i}); caption && !name.empty()) caption->SetText(name);
    }
    m_pvpOpenObject->GetInChildren<CustomTextMesh>(true)->SetText(cText::GetText(PvpOpenText));

    const auto skills = SkillTreeManager::Instance();
    DayResetAction().Add(this, [] { InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::DUNGEON); });
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &UpperMenuListUI::UpdateActiveButtons);
    for (Signal<>* each : {&skills->OnChangeSkillEnchantPoint, &skills->OnInit, &InField().OnCurrCharDataLoaded})
        each->Add(this, &UpperMenuListUI::ShowSkillTreeUIMarkIfNeed);

    // Deactivating the button isn't enough, as SetButtonVisible would activate it again along with
    // its row. Erasing it before the first Repaint also lets its neighbours close the gap.
    if (const auto pvp = ButtonOf(ButtonType::PVP); pvp && !HasPvp()) {
        pvp->SetActive(false);
        for (VisibleButton& row : openButtonList) std::erase(row, pvp);
    }
    Repaint();
}

void UpperMenuListUI::BeforeDestroy() {
    // Stops BobNotice, which would otherwise run without end on this object.
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    const auto skills = SkillTreeManager::Instance();
    for (Signal<>* each :
         {&DayResetAction(), &skills->OnChangeSkillEnchantPoint, &skills->OnInit, &InField().OnCurrCharDataLoaded})
        each->RemoveOwner(this);
    GameSettingsManager::Instance()->OnCompletedMapChange.RemoveOwner(this);
}

// States.

void UpperMenuListUI::ToggleMenu() {
    // SoloField can't be toggled. It is left through InitExpansionState, which CheckMenuState
    // calls on a map without a time limit.
    if (state != MenuState::Open && state != MenuState::Close) return;
    state = isMenuExpansion() ? MenuState::Close : MenuState::Open;
    // Comes before the signals, so that listeners find the new state and layout in place.
    Repaint();
    onToggle(isMenuExpansion());
    onChangeMenuState(state);
}

void UpperMenuListUI::OpenMenu() {
    if (state == MenuState::Close) ToggleMenu();
}

void UpperMenuListUI::CloseMenu() {
    if (state == MenuState::Open) ToggleMenu();
}

// Closes the menu without raising onToggle or onChangeMenuState, so a caller has to inform
// listeners itself.
void UpperMenuListUI::InitExpansionState() {
    state = MenuState::Close;
    Repaint();
}

void UpperMenuListUI::CheckMenuState() {
    const bool solo = GameSettingsManager::Instance()->IsTimeLimitField;
    // Does nothing if the state already fits the map. An open menu therefore stays open when
    // moving between two maps without a time limit.
    if (solo == (state == MenuState::SoloField)) return;
    if (!solo) return InitExpansionState();
    state = MenuState::SoloField;
    Repaint();
    onChangeMenuState(state);
}

void UpperMenuListUI::OpenMenu(TutorialTag tag) {
    OpenMenu();
    const auto& marked = BattleFieldUI::Instance()->tutoButtons;
    const auto found = std::ranges::find_if(marked, [&](const auto& each) { return each && each->TutoTag == tag; });
    // In SoloField, the OpenMenu call above has no effect, so the search for a strip ends here.
    if (!isMenuExpansion() || found == marked.end()) return;
    const Ref<SceneObject> button = &(*found)->Object();
    // A button that is already active sits in a visible row. Otherwise it may be in a side strip,
    // which is then opened.
    if (button->ActiveSelf()) return;
    for (const SideButtonClass& group : sideButtonGroup)
        if (Holds(group.ButtonList, button)) return ToggleSideMenu(group, true);
}

// Layout.

void UpperMenuListUI::Repaint() {
    ClearSideMenu();
    // All lists are hidden before one is shown, because a button may be in several of them. Hiding
    // a list afterwards would switch off buttons that the current state shares with it.
    for (const auto* rows : {&openButtonList, &closeButtonList, &soloFieldButtonList}) SetButtonVisible(*rows, false);
    if (state == MenuState::Open) SetButtonVisible(openButtonList, true);
    if (state == MenuState::Close) SetButtonVisible(closeButtonList, true);
    if (state == MenuState::SoloField) SetButtonVisible(soloFieldButtonList, true);

    // Hides the market where it doesn't exist. This leaves a gap, unlike hiding the nightmare's buttons.
    if (const auto market = ButtonOf(ButtonType::Exchange); market && BasisType::MARKET_LEVEL_LIMIT->GetInt() == 0)
        market->SetActive(false);
    UpdateActiveButtons();
}

void UpperMenuListUI::SetButtonVisible(const std::vector<VisibleButton>& rows, bool active) {
    const bool noNightmare = BasisType::NIGHTMARE_QUEST_ICON_INACTIVE->GetInt() == 1;
    const auto hidden = noNightmare ? ButtonOf(ButtonType::Nightmare) : nullptr;
    const Vector3 anchor = menuExpansionButton->LocalPosition();
    float y = anchor.y;
    // Rows are walked from right to left, so the last button of each row lands on the anchor's x.
    // With the anchor at x 0 and a distance of 10, three buttons end up at -20, -10 and 0.
    for (const VisibleButton& row : rows) {
        float x = anchor.x;
        for (const auto& button : std::views::reverse(row)) {
            button->SetActive(active && button != hidden);
            // A hidden button takes no step in x, so the buttons to its left move up and leave no
            // gap.
            if (!button->ActiveSelf()) continue;
            button->SetLocalPosition({x, y, 0});
            x -= distances.DistanceOfButtonX;
        }
        // Applies to empty rows as well: a row whose buttons are all hidden keeps its height.
        y -= distances.DistanceOfButtonY;
    }
}

// Updates the colours of these buttons only: OpenContents handles those with a tutorial tag.
void UpperMenuListUI::UpdateActiveButtons() {
    constexpr std::pair<ButtonType, MenuItemType> ownTint[] = {
        {ButtonType::Bluetooth, MenuItemType::Bluetooth},
        {ButtonType::GuildShop, MenuItemType::GuildShop},
        {ButtonType::Exchange, MenuItemType::Exchange},
        {ButtonType::NightmareQuest, MenuItemType::NightmareQuest},
        {ButtonType::NightmareExchange, MenuItemType::NightmareExchange}};
    // The sprite is looked up below the button's first child, so the order of children in the
    // template matters.
    for (const auto& [type, entry] : ownTint)
        if (const auto button = ButtonOf(type))
            MenuEntry::Tint(*button->Child(0)->GetInChildren<Kit2dSprite>(true), entry);
}

void UpperMenuListUI::ToggleSideMenu(const SideButtonClass& group, bool clear) {
    if (!group.Active) return;
    // A second tap on the same parent button closes its strip.
    if (openedSideMenu == group.ParentButton) return ClearSideMenu();
    if (clear) ClearSideMenu();
    openedSideMenu = group.ParentButton;

    // Centres the strip below its button, but not too close to the anchor.
    const auto count = static_cast<float>(group.ButtonList.size());
    // The distance from the strip's middle to the centre of its outermost button: three buttons at
    // a distance of 10 give 10. The count is a float, so subtracting 1 from an empty list can't
    // wrap around.
    const float half = distances.DistanceOfButtonX * (count - 1) / 2, height = menuBackground->Dimensions().y;
    const Vector3 parent = ButtonOf(group.ParentButton)->LocalPosition();
    // Keeps the rightmost button at least 2 to the left of the anchor. With the anchor at x 0, a
    // parent at -5 and a half of 10, the middle becomes -12 and the buttons stand at -22, -12 and
    // -2.
    const Vector2 middle{std::min(parent.x, menuExpansionButton->LocalPosition().x - 2 - half),
                         parent.y - distances.DistanceOfSideMenuY};
    // One square per button. The height is written back unchanged, so opening strips repeatedly
    // doesn't make the background grow.
    menuBackground->SetDimensions({height * count, height});
    menuBackground->Object().SetLocalPosition({middle.x, middle.y, 1});
    menuBackground->Object().SetActive(true);
    for (float x = middle.x - half; const auto& button : group.ButtonList) {
        button->SetLocalPosition({std::exchange(x, x + distances.DistanceOfButtonX), middle.y, 0});
        button->SetActive(true);
    }
}

void UpperMenuListUI::ClearSideMenu() {
    openedSideMenu = ButtonType::Empty;
    // Groups that aren't Active are skipped here as in ToggleSideMenu, so their buttons keep
    // whatever visibility they have.
    for (const SideButtonClass& group : sideButtonGroup)
        if (group.Active)
            for (const auto& button : group.ButtonList) button->SetActive(false);
    menuBackground->Object().SetActive(false);
}

void UpperMenuListUI::BtnEventProcess(ButtonType type) {
    if (DoubleTap::IsSecondHalf()) return; // the second tap of a double tap would close the menu again
    // Raised before any further check, so listeners also hear of taps that open a strip or that a
    // dying hero can't carry out.
    onBtnClicked(type);
    const auto group = std::ranges::find(sideButtonGroup, type, &SideButtonClass::ParentButton);
    // A button that heads a group never gets to RunAction, so an action in its table row would
    // have no effect.
    if (group != sideButtonGroup.end()) return ToggleSideMenu(*group, true);
    const auto own = OwnCharacter();
    // While the hero is dying, actions are blocked, including the menu toggle, but strips still
    // open. Without a hero, actions run.
    if (!own || !own->CharacterState().isDying) RunAction(type);
}

// Hints.

void UpperMenuListUI::ShowSkillTreeUIMarkIfNeed() {
    const auto skills = SkillTreeManager::Instance();
    const auto own = FindOwnData();
    // Leaves the hint as it is until both the skill tree and the hero's data are there. The
    // signals bound in Init call this again.
    if (!skills->m_MySkillTreeList || !own) return;
    // Only an activated node with a next stage counts. If that stage needs 3 points and level 20,
    // a hero with 3 points qualifies at level 20 but not at 19.
    const auto canRise = [&](const auto& node) {
        const SkillTreeData* next = node->IsActivated() ? node->m_NextData() : nullptr;
        return next && skills->SkillEnchantPoint() >= next->m_nNeedSkillEnchantPoint &&
               own->Level() >= next->m_nNeedLevel;
    };
    bool any = false;
    // Pages are numbered from 1, and missing ones are skipped.
    for (int number = 1; number <= SkillPages; number++)
        if (const SkillTreePage* page = skills->m_MySkillTreeList->GetPage(number))
            any |= std::ranges::any_of(page->m_NodeList, canRise);
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::SKILLTREE, any);
}

void UpperMenuListUI::SetPVPOpen(bool open) {
    if (!HasPvp()) return;
    m_pvpOpenObject->SetActive(open);
    // Ends the previous animation, so that opening twice doesn't leave two of them moving the same
    // object.
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    if (open) CoroutineManager::Instance()->AddCoroutine(this, BobNotice());
}

Routine UpperMenuListUI::BobNotice() {
    constexpr float cycle = 2;
    // Runs until its coroutine is removed. The time wraps at the end of a cycle and keeps the
    // remainder: 1.99 plus a frame of 0.02 continues at 0.01. The curve is thus read from 0 up to,
    // but not including, 1.
    for (float t = 0;; t = std::fmod(t + Clock::DeltaTime(), cycle)) {
        MoveLocally(*m_pvpOpenObject, {0, m_pvpOpenTextCurve.Evaluate(t / cycle)});
        co_yield nullptr;
    }
}

void UpperMenuListUI::Setting::NameFields(Fields& f) {
    f("distanceOfButtonX", DistanceOfButtonX);
    f("distanceOfButtonY", DistanceOfButtonY);
    f("distanceOfSideMenuY", DistanceOfSideMenuY);
}

void UpperMenuListUI::SideButtonClass::NameFields(Fields& f) {
    f("Active", Active);
    f("ParentButton", ParentButton);
    f("ButtonList", ButtonList);
}

void UpperMenuListUI::NameFields(Fields& f) {
    f("menuExpansionButton", menuExpansionButton);
    f("closeButtonList", closeButtonList);
    f("openButtonList", openButtonList);
    f("soloFieldButtonList", soloFieldButtonList);
    f("sideButtonGroup", sideButtonGroup);
    f("menuBackground", menuBackground);
    f("m_pvpOpenObject", m_pvpOpenObject);
    f("m_pvpOpenTextCurve", m_pvpOpenTextCurve);
}
