#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "game/hud/HudWidget.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/Singleton.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/ui/framework/layout/RectPos.h"

#include <array>
#include <functional>

class BFUIPlacement;
class IBFUIUsingPlacement;
class Kit2dUIToggleButtonGroup;
class TutorialButton;
enum class DailyMissionType : int;
struct GameScene;
struct IBFUI;

NAMED_ENUM(HudAnchor, int,
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
)

/// The root of the HUD: gauges, menus and buttons over the field. Builds the widgets when the bundles are ready; other
/// code finds them here.
class BattleFieldUI : public SingletonGameObject<BattleFieldUI> {
public:
    struct Setting : UISetting<UISettingType::BFUI> {
        bool UseShortMonsterHPBar = false;
        void NameFields(Fields& f);
    };

    // The widgets. Null before the HUD is built, or if this edition doesn't have that widget.

    Ref<class ChattingUI> m_ChattingUI;
    Ref<class PotionButtonUI> PotionButtonUI;
    Ref<class AutoButtonUI> autoButtonUI;
    Ref<class ScreenUI> ScreenUI;
    Ref<class RecallButtonUI> recallButtonUI;
    Ref<class BFEXPBarUI> EXPBarUI;
    Ref<class BFFeverUI> FeverUI;
    Ref<class FieldPlayerStatusUI> FieldPlayerStatusUI;
    Ref<class BFDynamicMenuListUI> BFDynamicMenuListUI;
    Ref<class NotificationUI> notificationUI;
    Ref<class PushBarUI> m_pushBarUI;
    Ref<class PartyMsgBar> m_PartyMsgBar;
    Ref<class PartySidebar> m_PartySidebar;
    Ref<class CropPartySidebar> cropPartySidebar;
    Ref<class ContentsOpenNotification> ContentsOpenNotification;
    Ref<class BFMenuUIButton> BFMenuUIButton;
    Ref<class BattlePowerMsgbar> m_BattlePowerMsgBar;
    Ref<class UpperBarUI> upperBar;
    Ref<class FieldGoodsUI> goods;
    Ref<class MultiDungeonUI> multiDungeonUI;
    Ref<class DungeonUI> m_dungeonUI;
    Ref<class PVPFieldUI> pvpUI;
    Ref<Kit2dUIToggleButtonGroup> sideToggleMenu;
    Ref<class BattleFieldQuestUI> questUI;
    Ref<class BFNMQuestUI> bfNMQuestUI;
    Ref<class TimerUI> Timer;
    Ref<class MonsterHealthUI> monsterHealthUI;
    Ref<class RaidBossUI> raidBossUI;
    Ref<class BuffIconUIManager> BuffIconUI;
    Ref<class EventBannerUI> eventBannerUI;
    Ref<class LimitPackageShortCut> LimitPackageShortCut;
    Ref<class ExtraDownloadUI> ExtraDownloadUI;
    Ref<class MapUIController> mapUIController;
    std::vector<Ref<TutorialButton>> tutoButtons;
    Ref<SceneObject> ObjectOf(HudWidget widget) const { return bfUIlist[static_cast<size_t>(widget)]; }

    bool isBFUIValid = false;       // true while the HUD is fully built
    Ref<SceneObject> containerInst; // the parent of all widgets that are hidden together
    std::string m_strEventDiscribe; // description of the event's buff

    // Building.

    void CreateBFUIs();
    void DestroyAllBFUIs(); // keeps the container and the anchors
    /// Creates an object from a template in the UI bundles. If the template is missing, logs that and returns null.
    Ref<SceneObject> InstantiateBFUI(std::string_view name) { return InstantiateBFUI(name, containerInst, {}); }
    Ref<SceneObject> InstantiateBFUI(std::string_view name, HudAnchor anchor, Vector3 localPosition);
    static Ref<SceneObject> InstantiateBFUI(std::string_view name, Ref<SceneObject> parent, Vector3 localPosition);
    /// If the template has no such component, destroys the object and returns null.
    template <class T>
    static Ref<T> InstantiateObject(std::string_view name, Ref<SceneObject> parent) {
        const auto made = InstantiateBFUI(name, parent, {});
        const Ref<T> component = made ? made->Get<T>() : nullptr;
        if (!component) Destroy(made);
        return component;
    }

    // Showing. While a full-screen window is open, the HUD stays hidden.

    void ShowBattleFieldContainer() { SetActiveSelf(true); }
    void HideBattleFieldContainer() { SetActiveSelf(false); }
    // raised for each request to show or hide, even if nothing changes
    Signal<> g_OnShowBattleFieldUI, g_OnHideBattleFieldUI;
    void UpdateSceneDependentUIs(const GameScene* sceneType);
    void RepaintUpperMenuListUI(); // call on a new map

    // The nine anchor points, in world coordinates; zero before they exist.

    Vector2 GetAnchorPos(HudAnchor anchor) const;
    Vector2 GetAnchorPos(RectPos anchor) const { return GetAnchorPos(static_cast<HudAnchor>(anchor)); }
    static Vector2 GetAnchorPosOfRect(Rect rect, HudAnchor anchor);

    // Utilities.

    void OnChangeSideToggle(Ref<Kit2dUIToggleButtonGroup> group);
    std::function<void()> GetBtnEventClosure(std::string eventName);
    void BtnEventProcess(std::string_view eventName); // only "DungeonClose" is implemented
    static Routine OneFrame(std::function<void()> callback);
    void DailyMissionNewIconCheck(DailyMissionType) {}
    void ShowDuelMenus() {}
    void HideDuelMenus() {}

    void OnWake() override;

private:
    friend struct HudWidgetRow;

    bool CreateUIResource(bool isBundle);
    void DestroyUIResouce();
    void LoadBFUIPlacemet();
    void UnLoadBFUIPlacement();
    void CreateWidgets();
    void SetActiveSelf(bool on);
    void HandleWindowUIShowHideEvent(bool isThereWindow);
    void ShowOrHideContainer();
    void UpdateLayout(Rect screen, Rect gameScreen, Rect mainUI, Rect safeArea);
    void MoveAnchorPos(Rect mainUI);
    void Switch(HudWidget widget, bool on);
    void OnDayReset();
    Routine UpdateCashShopBadge();

    std::array<Ref<SceneObject>, 9> anchors;
    Ref<BFUIPlacement> placement;
    std::vector<Ref<IBFUIUsingPlacement>> placementUser;
    std::vector<Ref<IBFUI>> bfUIlistToCallDestroy;
    std::array<Ref<SceneObject>, static_cast<size_t>(HudWidget::Count)> bfUIlist;
    bool isActiveSelf = false, isThereWindowUI = false, activateContainer = false;
};
