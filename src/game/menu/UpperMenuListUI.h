#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "game/hud/IBFUI.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/config/IOrvaneUISetting.h"

class Kit2dSlicedSprite;
enum class TutorialTag : int;

/// Rows of buttons that grow to the left and downwards from an anchor; some open a strip with more buttons. The buttons
/// are siblings of the anchor, named after their type. Their texts and actions are in UpperMenuButtons.cpp.
class UpperMenuListUI : public Component, public IBFUI {
public:
    NAMED_MEMBER_ENUM(ButtonType, int, Empty, Beauty, GachaShop, CashShop, Minimap, Setting, Mission, Achievements,
                      DailyMission, BookSelect, MonsterBook, PetBook, ItemBook, House, Battle, MultiDungeon, PVP,
                      Community, Guild, Friend, Skill, SkillTree, SkillBatch, Ranking, PackageShop, HotTime,
                      EventButton, Exit, FieldMenuToggleButton, Exchange, Social, Bluetooth, Line, Facebook, GuildShop,
                      BattleSetting, GuideAchieve, CostumeCollection, Nightmare, NightmareQuest, NightmareExchange, )
    enum class MenuState : int { Open = 0, Close = 1, SoloField = 2, Count = 3 };
    struct Setting : UISetting<UISettingType::UpperMenuListUI> {
        float DistanceOfButtonX = 10, DistanceOfButtonY = 9.45f;
        float DistanceOfSideMenuY = 14.45f; // distance from a button to the strip below it
        void NameFields(Fields& f);
    };
    using VisibleButton = std::vector<Ref<SceneObject>>; // a row, from left to right
    struct SideButtonClass {
        bool Active = true;
        ButtonType ParentButton{};
        VisibleButton ButtonList;
        void NameFields(Fields& f);
    };

    Signal<bool> onToggle;           // passes true when the menu was opened
    Signal<ButtonType> onBtnClicked; // raised before the button's action
    // raised when the menu is opened or closed, and on entering a field with a time limit
    Signal<MenuState> onChangeMenuState;

    void Init();
    void BeforeDestroy() override;

    MenuState State() const { return state; }
    bool isMenuExpansion() const { return state == MenuState::Open; }
    void ToggleMenu();
    void OpenMenu();
    void OpenMenu(TutorialTag tag); // opens just enough of the menu to show that tutorial's button
    void CloseMenu();
    void InitExpansionState();
    void CheckMenuState(); // call on a new map
    void Repaint();
    void ToggleSideMenu(const SideButtonClass& group, bool clear);
    void ClearSideMenu();

    void BtnEventProcess(ButtonType type);
    static std::string GetBtnTextName(ButtonType type); // empty if the template sets the text
    static void OpenAchievements();
    void SetPVPOpen(bool open);

    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> ButtonOf(ButtonType type) const; // null if the template has no such button
    void SetButtonVisible(const std::vector<VisibleButton>& rows, bool active);
    void UpdateActiveButtons();
    void ShowSkillTreeUIMarkIfNeed();
    void RunAction(ButtonType type);
    Routine BobNotice();

    Setting distances;
    Ref<SceneObject> menuExpansionButton, m_pvpOpenObject;
    std::vector<VisibleButton> closeButtonList, openButtonList, soloFieldButtonList;
    std::vector<SideButtonClass> sideButtonGroup;
    Ref<Kit2dSlicedSprite> menuBackground;
    AnimationCurve m_pvpOpenTextCurve;
    MenuState state = MenuState::Close;
    ButtonType openedSideMenu = ButtonType::Empty;
};
