// The widgets of the HUD. Widgets that belong to a feature have their rows next to their classes.
#include "game/character/combat/buffs/BuffIconUIManager.h"
#include "game/character/player/PotionButtonUI.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/chat/ChattingUI.h"
#include "game/gauges/BFEXPBarUI.h"
#include "game/gauges/BFFeverUI.h"
#include "game/gauges/FieldPlayerStatusUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/ExtraDownloadUI.h"
#include "game/hud/HudWidgetRow.h"
#include "game/hud/NoticeWebViewButton.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/placement/BFDynamicMenuListUI.h"
#include "game/hud/placement/ScreenUI.h"
#include "game/menu/BFMenuUIButton.h"
#include "game/menu/BFMenuUIData.h"
#include "game/menu/PushBarUI.h"
#include "game/menu/RecallButtonUI.h"
#include "game/menu/TimerUI.h"
#include "game/menu/UpperBarUI.h"
#include "game/menu/notices/BattlePowerMsgbar.h"
#include "game/menu/notices/ContentsOpenNotification.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/monster/display/RaidBossUI.h"
#include "game/party/PartyMsgBar.h"
#include "game/party/PartySidebar.h"
#include "game/quest/nightmare/BFNMQuestUI.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/travel/map/MapUI.h"
#include "game/travel/map/MapUIController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialProgressBarUI.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

using Hud = BattleFieldUI;

static std::vector<const HudWidgetRow*>& Rows() {
    static std::vector<const HudWidgetRow*> rows;
    return rows;
}
const std::vector<const HudWidgetRow*>& HudWidgetRow::All() { return Rows(); }

HudWidgetRow::HudWidgetRow(HudWidget widget, const char* templateName, SetUp setUp, Parent parent, Vector3 at,
                           bool (*when)())
    : widget(widget), templateName(templateName), setUp(setUp), parent(parent), at(at), when(when) {
    Rows().insert(std::ranges::upper_bound(Rows(), widget, {}, &HudWidgetRow::widget), this);
}

void HudWidgetRow::KeepChat(Hud& hud, SceneObject& object) {
    hud.m_ChattingUI = object.Get<ChattingUI>();
    hud.placementUser.push_back(hud.m_ChattingUI);
}

void HudWidgetRow::JoinDynamicMenu(Hud& hud, SceneObject& object) {
    if (hud.BFDynamicMenuListUI) hud.BFDynamicMenuListUI->AddChild(&object, -5);
}

bool HudWidgetRow::InJapan() { return Project::ContainProjectType(ProjectType::Halden_Japan); }

namespace {

template <auto member>
constexpr auto Keep = HudWidgetRow::Keep<member>;
template <class T>
constexpr auto KeepLoose = HudWidgetRow::KeepLoose<T>;
constexpr auto Plain = HudWidgetRow::Plain;
constexpr auto InJapan = HudWidgetRow::InJapan;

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

void ControlMap(Hud& hud, SceneObject& minimap) {
    hud.mapUIController = minimap.Add<MapUIController>();
    hud.mapUIController->Init(hud.ObjectOf(HudWidget::MapName)->Get<MapNameUI>());
    hud.mapUIController->SetActive(false);
}

bool CanTurn() { return CustomConfig::ContentsActivationSetting()->ActivatePortraitMode(); }
bool ShortBar() {
    const auto* setting = static_cast<const Hud::Setting*>(OrvaneUIManager::GetUISetting(Hud::Setting::Kind));
    return setting && setting->UseShortMonsterHPBar;
}
bool LongBar() { return !ShortBar(); }
// Whether the menu's window has any entries. If not, the upper menu is shown in that corner.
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
    {Widget::PushBar,          "PushBarUI",                  Keep<&Hud::m_pushBarUI>},
    {Widget::ContentsOpen,     "ContentsOpenNotification",   Keep<&Hud::ContentsOpenNotification>},
    {Widget::BuffIcons,        "BuffIconUI",                 Keep<&Hud::BuffIconUI>},
    {Widget::PartyMsgBar,      "PartyMsgBar",                Keep<&Hud::m_PartyMsgBar>, Root, {0, -5, -5}},
    {Widget::Notifications,    "NotificationBox",            Keep<&Hud::notificationUI>, Root},
    {Widget::BattlePower,      "BattlePowerMsgBar",          Keep<&Hud::m_BattlePowerMsgBar>, Root},
    {Widget::SideMenu,         "SideToggleMenu",             KeepSideMenu, UpperLeft, {17.2f, -15.2f, -1}},
    {Widget::MapName,          "MapNameUI",                  Plain, UpperLeft, {0, 0, -10}},
    {Widget::Minimap,          "MapUI",                      ControlMap, UpperLeft, {0, 0, -10}},
    {Widget::Gathering,        "GatheringUI",                Plain, Container, {0, -20, -12}},
    {Widget::Timer,            "TimerUI",                    Keep<&Hud::Timer>},
    {Widget::SocialMotionSlot, "SocialMotionQuickSlot",      Plain, LowerLeft, {25.2f, 13.2f, -0.1f}},
    {Widget::SocialMotion,     "BFSocialMotionButton",       Plain, LowerLeft, {25.4f, 5.5f, 0}},
    {Widget::ExtraDownload,    "ExtraDownloadUI",            Keep<&Hud::ExtraDownloadUI>, LowerLeft, {31, 12.6f, 0}},
    {Widget::TutorialProgress, "TutorialProgressBarUI",      KeepLoose<TutorialProgressBarUI>, UpperCenter, {-2.8f, -8, -1}},
};
// clang-format on

} // namespace

void BattleFieldUI::OnChangeSideToggle(Ref<Kit2dUIToggleButtonGroup> group) {
    if (group->SelectedIndex() == 1) Tutorial()->OnGuideTutorial(eGuideTutorial::Party, false);
}

void BattleFieldUI::CreateWidgets() {
    placementUser.push_back(UIInputManager::Instance());
    for (const HudWidgetRow* row : HudWidgetRow::All()) {
        if (row->when && !row->when()) continue;
        const auto [top, anchor] = row->parent;
        const auto object = anchor
                                ? InstantiateBFUI(row->templateName, *anchor, row->at)
                                : InstantiateBFUI(row->templateName, top == Root ? &Object() : containerInst, row->at);
        if (!object) continue;
        bfUIlist[static_cast<size_t>(row->widget)] = object;
        row->setUp(*this, *object);
    }
}
