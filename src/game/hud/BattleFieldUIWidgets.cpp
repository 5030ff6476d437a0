// What the field's display is made of, in the order of building.
#include "app/patch/ExtraDownloadUI.h"
#include "features/dungeon/party/CropPartySidebar.h"
#include "features/dungeon/party/DungeonUI.h"
#include "features/dungeon/party/MultiDungeonUI.h"
#include "features/events/banners/EventBannerUI.h"
#include "features/events/books/MonsterBookButton.h"
#include "features/events/guide/GuideAchieveWidgets.h"
#include "features/housing/hud/HousingSceneUI.h"
#include "features/marriage/ceremony/WeddingSceneUI.h"
#include "features/marriage/service/WeddingReenterButton.h"
#include "features/pvp/arena/PVPFieldUI.h"
#include "features/pvp/duel/PVPDuelUI.h"
#include "features/shop/package/LimitPackageShortCut.h"
#include "game/GameConfig.h"
#include "game/character/player/PotionButtonUI.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/chat/ChattingUI.h"
#include "game/hud/BFMenuUIData.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/BuffIconUIManager.h"
#include "game/hud/IBFUI.h"
#include "game/hud/MonsterHealthUI.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/PushBarUI.h"
#include "game/hud/RecallButtonUI.h"
#include "game/hud/TimerUI.h"
#include "game/hud/gauges/BFEXPBarUI.h"
#include "game/hud/gauges/BFFeverUI.h"
#include "game/hud/gauges/FieldPlayerStatusUI.h"
#include "game/hud/menu/BFMenuUIButton.h"
#include "game/hud/menu/UpperBarUI.h"
#include "game/hud/notices/BattlePowerMsgbar.h"
#include "game/hud/notices/ContentsOpenNotification.h"
#include "game/hud/placement/BFDynamicMenuListUI.h"
#include "game/hud/placement/ScreenUI.h"
#include "game/monster/display/RaidBossUI.h"
#include "game/party/PartyMsgBar.h"
#include "game/party/PartySidebar.h"
#include "game/quest/nightmare/BFNMQuestUI.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/services/NoticeWebViewButton.h"
#include "game/tutorial/TutorialProgressBarUI.h"
#include "game/world/map/MapUI.h"
#include "game/world/map/MapUIController.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

#include <optional>

using Hud = BattleFieldUI;

struct HudWidgetRow {
    enum class Top { Container, Root }; // what is on the root doesn't hide with the display
    struct Parent {
        Parent(Top top) : top(top) {}
        Parent(HudAnchor anchor) : anchor(anchor) {}
        Top top = Top::Container;
        std::optional<HudAnchor> anchor;
    };
    using SetUp = void (*)(Hud&, SceneObject&);

    HudWidget widget;
    const char* templateName;
    SetUp setUp;
    Parent parent = Top::Container;
    Vector3 at{};
    bool (*when)() = nullptr;

    /// The usual set-up: keeps the object's component in a member, calls its Init() if it has one, and lists it for
    /// the placement and the teardown if its bases ask for that.
    template <auto member>
    static void Keep(Hud& hud, SceneObject& object) {
        Take(hud, hud.*member, object);
    }
    /// Its Init is a request, which belongs to a join.
    static void KeepChat(Hud& hud, SceneObject& object) {
        hud.m_ChattingUI = object.Get<ChattingUI>();
        hud.placementUser.push_back(hud.m_ChattingUI);
    }
    /// So does this one's.
    static void KeepWayBack(Hud& hud, SceneObject& object) {
        hud.weddingReenterButton = object.Get<WeddingReenterButton>();
    }
    template <class T>
    static void Take(Hud& hud, Ref<T>& widget, SceneObject& object) {
        widget = object.GetInChildren<T>(true);
        if constexpr (requires { widget->Init(); }) widget->Init();
        if constexpr (std::is_base_of_v<IBFUIUsingPlacement, T>) hud.placementUser.push_back(widget);
        if constexpr (std::is_base_of_v<IBFUI, T>) hud.bfUIlistToCallDestroy.push_back(widget);
    }
};

namespace {

template <auto member>
constexpr auto Keep = HudWidgetRow::Keep<member>;

void TargetBar(Hud& hud, SceneObject& object) {
    Keep<&Hud::monsterHealthUI>(hud, object);
    Keep<&Hud::raidBossUI>(hud, object);
}

void KeepSideMenu(Hud& hud, SceneObject& menu) {
    HudWidgetRow::Take(hud, hud.sideToggleMenu, menu);
    HudWidgetRow::Take(hud, hud.questUI, menu);
    HudWidgetRow::Take(hud, hud.m_PartySidebar, menu);
    HudWidgetRow::Take(hud, hud.bfNMQuestUI, menu);
    hud.sideToggleMenu->OnChange.Add(&hud, &Hud::OnChangeSideToggle);
}

void Plain(Hud&, SceneObject&) {}
/// These find their one object by themselves.
template <class T>
void KeepLoose(Hud& hud, SceneObject& object) {
    Ref<T> widget;
    HudWidgetRow::Take(hud, widget, object);
}
void JoinDynamicMenu(Hud& hud, SceneObject& object) {
    if (hud.BFDynamicMenuListUI) hud.BFDynamicMenuListUI->AddChild(&object, -5);
}
void KeepGuideAlarm(Hud& hud, SceneObject& object) {
    JoinDynamicMenu(hud, object);
    KeepLoose<GuideAchieveAlarm>(hud, object);
}
bool InJapan() { return Project::ContainProjectType(ProjectType::Halden_Japan); }
void KeepLimitedOffer(Hud& hud, SceneObject& object) {
    if (InJapan()) JoinDynamicMenu(hud, object);
    Keep<&Hud::LimitPackageShortCut>(hud, object);
}
void ControlMap(Hud& hud, SceneObject& minimap) {
    hud.mapUIController =
        std::make_shared<MapUIController>(minimap.Get<MapUI>(), hud.ObjectOf(HudWidget::MapName)->Get<MapNameUI>());
    hud.mapUIController->SetActive(false);
}

bool CanTurn() { return CustomConfig::ContentsActivationSetting()->ActivatePortraitMode(); }
bool ShortBar() {
    const auto* setting = static_cast<const Hud::Setting*>(OrvaneUIManager::GetUISetting(Hud::Setting::Kind));
    return setting && setting->UseShortMonsterHPBar;
}
bool LongBar() { return !ShortBar(); }
// Where the settings give the menu's window no entries, the upper menu has the corner.
bool MenuWindow() {
    const auto menu = CustomConfig::BFMenuUIData();
    return menu && !(menu->upperItems.empty() && menu->lowerItems.empty());
}
bool NoMenuWindow() { return !MenuWindow(); }

using enum HudAnchor;
using enum HudWidgetRow::Top;
using Widget = HudWidget;

// clang-format off
const HudWidgetRow widgetRows[] = {
    {Widget::Chat,             "ChatUI",                     HudWidgetRow::KeepChat},
    {Widget::Potion,           "PotionButtonUI",             Keep<&Hud::PotionButtonUI>},
    {Widget::Auto,             "Auto",                       Keep<&Hud::autoButtonUI>},
    {Widget::ScreenMode,       "ScreenUI",                   Keep<&Hud::ScreenUI>, Container, {}, CanTurn},
    {Widget::Recall,           "Recall",                     Keep<&Hud::recallButtonUI>},
    {Widget::ExpBar,           "BFEXPBarUI",                 Keep<&Hud::EXPBarUI>},
    {Widget::FeverBar,         "BFFeverBarUI",               Keep<&Hud::FeverUI>},
    {Widget::PlayerStatus,     "PlayerStatusUI",             Keep<&Hud::FieldPlayerStatusUI>},
    {Widget::UpperBar,         "UpperBarUI",                 Keep<&Hud::upperBar>, Container, {}, NoMenuWindow},
    {Widget::Goods,            "FieldGoodsUI",               Keep<&Hud::goods>},
    {Widget::MenuToggle,       "BattleFieldMenuToggle",      Keep<&Hud::BFMenuUIButton>, Container, {}, MenuWindow},
    {Widget::DynamicMenu,      "BFDynamicMenuListUI",        Keep<&Hud::BFDynamicMenuListUI>},
    {Widget::MonsterHealth,    "ShortMonsterHealthUI",       TargetBar, Container, {}, ShortBar},
    {Widget::MonsterHealth,    "MonsterHealthUI",            TargetBar, Container, {}, LongBar},
    {Widget::NoticeWebView,    "NoticeWebViewButton",        KeepLoose<NoticeWebViewButton>, Container, {}, InJapan},
    {Widget::MonsterBook,      "MonsterBookButton",          KeepLoose<MonsterBookButton>, Container, {}, InJapan},
    {Widget::EventBanner,      "EventBannerUI",              Keep<&Hud::eventBannerUI>},
    {Widget::PushBar,          "PushBarUI",                  Keep<&Hud::m_pushBarUI>},
    {Widget::ContentsOpen,     "ContentsOpenNotification",   Keep<&Hud::ContentsOpenNotification>},
    {Widget::GuideShortcut,    "GuideAchieveShortcutButton", KeepLoose<GuideAchieveShortcutButton>, Container, {}, InJapan},
    {Widget::BuffIcons,        "BuffIconUI",                 Keep<&Hud::BuffIconUI>},
    {Widget::PartyMsgBar,      "PartyMsgBar",                Keep<&Hud::m_PartyMsgBar>, Root, {0, -5, -5}},
    {Widget::Notifications,    "NotificationBox",            Keep<&Hud::notificationUI>, Root},
    {Widget::BattlePower,      "BattlePowerMsgBar",          Keep<&Hud::m_BattlePowerMsgBar>, Root},
    {Widget::MultiDungeon,     "MultiDungeonUI",             Keep<&Hud::multiDungeonUI>, MiddleCenter},
    {Widget::Pvp,              "PVPUI",                      Keep<&Hud::pvpUI>, Container, {0, 43.1f, 0}},
    {Widget::Housing,          "HousingSceneUI",             KeepLoose<HousingSceneUI>, Container, {0, 0.1f, 0}},
    {Widget::SideMenu,         "SideToggleMenu",             KeepSideMenu, UpperLeft, {17.2f, -15.2f, -1}},
    {Widget::MapName,          "MapNameUI",                  Plain, UpperLeft, {0, 0, -10}},
    {Widget::Minimap,          "MapUI",                      ControlMap, UpperLeft, {0, 0, -10}},
    {Widget::CropParty,        "CropPartySidebar",           Keep<&Hud::cropPartySidebar>, Container, {-68, 28, -1}},
    {Widget::Gathering,        "GatheringUI",                Plain, Container, {0, -20, -12}},
    {Widget::Dungeon,          "DungeonUI",                  Keep<&Hud::m_dungeonUI>, UpperRight},
    {Widget::Timer,            "TimerUI",                    Keep<&Hud::Timer>},
    // The first moves on into the dynamic menu list, in Japan the second too.
    {Widget::GuideAlarm,       "GuideAchieveAlarm",          KeepGuideAlarm, UpperRight},
    {Widget::LimitPackage,     "LimitPackageShortCut",       KeepLimitedOffer, MiddleRight, {-6.2f, 0, -24}},
    {Widget::SocialMotionSlot, "SocialMotionQuickSlot",      Plain, Container, {0, -25.6f, -0.1f}},
    {Widget::SocialMotion,     "BFSocialMotionButton",       Plain, LowerLeft, {25.4f, 5.5f, 0}},
    {Widget::Wedding,          "WeddingSceneUI",             KeepLoose<WeddingSceneUI>, Container, {0, 0, -2}},
    {Widget::WeddingReenter,   "WeddingReenterButton",       HudWidgetRow::KeepWayBack, MiddleRight, {-7, 2, -2}},
    {Widget::Duel,             "PVPDuelUI",                  KeepLoose<PVPDuelUI>},
    {Widget::ExtraDownload,    "ExtraDownloadUI",            Keep<&Hud::ExtraDownloadUI>, LowerLeft, {31, 12.6f, 0}},
    {Widget::TutorialProgress, "TutorialProgressBarUI",      KeepLoose<TutorialProgressBarUI>, UpperCenter, {-2.8f, -8, -1}},
};
// clang-format on

} // namespace

void BattleFieldUI::CreateWidgets() {
    for (const HudWidgetRow& row : widgetRows) {
        if (row.when && !row.when()) continue;
        const auto [top, anchor] = row.parent;
        const auto object = anchor ? InstantiateBFUI(row.templateName, *anchor, row.at)
                                   : InstantiateBFUI(row.templateName, top == Root ? &Object() : containerInst, row.at);
        if (!object) continue;
        bfUIlist[static_cast<size_t>(row.widget)] = object;
        row.setUp(*this, *object);
    }
}
