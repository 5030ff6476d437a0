#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "game/hud/IBFUI.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/config/IOrvaneUISetting.h"

class Kit2dSlicedSprite;
enum class TutorialTag : int;

/// Rows of buttons that grow left and down from an anchor; some drop a strip of more. The buttons are the anchor's
/// siblings, each named after its type. What they say and do: UpperMenuButtons.cpp.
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
        float DistanceOfSideMenuY = 14.45f; // from a button down to its strip
        void NameFields(Fields& f);
    };
    using VisibleButton = std::vector<Ref<SceneObject>>; // a row, from the left
    struct SideButtonClass {
        bool Active = true;
        ButtonType ParentButton{};
        VisibleButton ButtonList;
        void NameFields(Fields& f);
    };

    Signal<bool> onToggle;               // true: it has opened
    Signal<ButtonType> onBtnClicked;     // before all else
    Signal<MenuState> onChangeMenuState; // by toggling, and on entering a field with a time limit

    void Init();
    void BeforeDestroy() override;

    MenuState State() const { return state; }
    bool isMenuExpansion() const { return state == MenuState::Open; }
    void ToggleMenu();
    void OpenMenu();
    void OpenMenu(TutorialTag tag); // so far that the tutorial's button shows
    void CloseMenu();
    void InitExpansionState();
    void CheckMenuState(); // for a new map
    void Repaint();
    void ToggleSideMenu(const SideButtonClass& group, bool clear);
    void ClearSideMenu();

    void BtnEventProcess(ButtonType type);
    static std::string GetBtnTextName(ButtonType type); // empty where the template has the say
    static void OpenAchievements();
    void SetPVPOpen(bool open);

    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> ButtonOf(ButtonType type) const; // absent if the template has none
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
