// Which widgets each scene shows.
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/chat/ChattingUI.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/placement/BFDynamicMenuListUI.h"
#include "game/hud/placement/ScreenUI.h"
#include "game/party/PartySidebar.h"
#include "game/quest/nightmare/BFNMQuestUI.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/travel/map/MapUIController.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

namespace {

// Columns: Login (also data check and lobby), Tutorial, Field, Multi dungeon, loCal dungeon, Pvp, House, Wedding, and
// all others. 1: on, 0: off, -: unchanged, a: on unless a map event is playing.
struct SceneColumn {
    enum Of : int { L, T, F, M, C, P, H, W, Other };
};
struct SceneRow {
    HudWidget widget;
    std::string_view states;
};

// clang-format off
//                                      LTFMCPHW
constexpr std::string_view container = "01111111-";
constexpr std::string_view padInput  = "0-111111-";
constexpr SceneRow sceneRows[] = {
    //                             LTFMCPHW
    {HudWidget::PlayerStatus,     "001111111"},
    {HudWidget::Recall,           "001000000"},
    {HudWidget::NoticeWebView,    "001000000"},
    {HudWidget::MonsterBook,      "001000000"},
    {HudWidget::DynamicMenu,      "001000000"},
    {HudWidget::GuideShortcut,    "001000000"},
    {HudWidget::ScreenMode,       "001110000"},
    {HudWidget::Minimap,          "00100000-"},
    {HudWidget::MonsterHealth,    "01111001-"},
    {HudWidget::PushBar,          "0-100010-"},
    {HudWidget::Notifications,    "00111011-"},
    {HudWidget::Pvp,              "00000100-"},
    {HudWidget::Chat,             "00111011-"},
    {HudWidget::MultiDungeon,     "00011000-"},
    {HudWidget::Dungeon,          "000a100a-"},
    {HudWidget::Housing,          "00000010-"},
    {HudWidget::GuideAlarm,       "00-00000-"}, // in the field, the guide achievements decide
    {HudWidget::SideMenu,         "00110010-"},
    {HudWidget::Auto,             "00111010-"},
    {HudWidget::Timer,            "00000000-"},
    {HudWidget::CropParty,        "00000000-"},
    {HudWidget::SocialMotionSlot, "00000001-"},
    {HudWidget::Potion,           "00111110-"},
    {HudWidget::ContentsOpen,     "01100001-"},
    {HudWidget::Wedding,          "000000010"},
    {HudWidget::WeddingReenter,   "001000000"},
    {HudWidget::EventBanner,      "001000000"},
    {HudWidget::UpperBar,         "001000000"},
    {HudWidget::Goods,            "001000000"},
    {HudWidget::MenuToggle,       "001000000"},
    {HudWidget::LimitPackage,     "001000000"},
    {HudWidget::ExtraDownload,    "001000000"}, // downloads voices, which only the field uses
};
// clang-format on

SceneColumn::Of SceneColumnOf(const GameScene* scene) {
    using enum SceneColumn::Of;
    if (scene == GameScene::House) return CurScene() == scene ? H : Other;
    const std::pair<const GameScene*, SceneColumn::Of> columns[] = {
        {GameScene::Login, L},        {GameScene::DataCheck, L}, {GameScene::Lobby, L},
        {GameScene::Tutorial, T},     {GameScene::Field, F},     {GameScene::MultiDungeon, M},
        {GameScene::LocalDungeon, C}, {GameScene::PVP, P},       {GameScene::Wedding, W}};
    for (const auto& [each, column] : columns)
        if (each == scene) return column;
    return Other;
}

bool IsOn(char state) { return state == 'a' ? !GameSceneManager::Instance()->isPlayingMapEvent : state == '1'; }

} // namespace

void BattleFieldUI::Switch(HudWidget widget, bool on) {
    const auto object = ObjectOf(widget);
    if (!object) return;
    switch (widget) {
    case HudWidget::Minimap: return mapUIController->SetActive(on);
    case HudWidget::Notifications: return on ? notificationUI->TurnOn() : notificationUI->TurnOff();
    case HudWidget::Chat: return m_ChattingUI->SetActive(on);
    case HudWidget::Auto: return autoButtonUI->autoButton->Object().SetActive(on);
    default: return object->SetActive(on);
    }
}

void BattleFieldUI::UpdateSceneDependentUIs(const GameScene* sceneType) {
    if (!placement) return;
    const SceneColumn::Of column = SceneColumnOf(sceneType);
    if (container[column] != '-') SetActiveSelf(IsOn(container[column]));
    if (padInput[column] != '-') UIInputManager::Instance()->input.SetActive(IsOn(padInput[column]));
    for (const auto& [widget, states] : sceneRows)
        if (states[column] != '-') Switch(widget, IsOn(states[column]));
    if (ScreenUI && ScreenUI->Object().ActiveSelf()) ScreenUI->HoldAsChosen();

    if (column == SceneColumn::H) { // make room for the house's door, which is below the party and the quest tracker
        if (m_PartySidebar) m_PartySidebar->StandBesideTab(true);
        if (questUI) questUI->LeaveRoomBelow(true);
    }
    if ((column == SceneColumn::L || column == SceneColumn::H) && sideToggleMenu) sideToggleMenu->SetSelectedIndex(0);
    if (column == SceneColumn::F) {
        GuideAchieveInfo().SetGuideAchieveIfNeed();
        if (BFDynamicMenuListUI) BFDynamicMenuListUI->RefreshUI();
    }
    if (Project::ContainProjectType(ProjectType::Castor_Global)) Switch(HudWidget::LimitPackage, false);
}

void BattleFieldUI::RepaintUpperMenuListUI() {
    const auto scenes = GameSceneManager::Instance();
    const auto world = GameSettingsManager::Instance();
    if (scenes->CurScene() == GameScene::Field) Switch(HudWidget::SideMenu, !world->IsTimeLimitField);
    if (scenes->CurScene() == GameScene::MultiDungeon)
        if (const auto dungeon = GameScene_Base::Current()) {
            Switch(HudWidget::SideMenu, !dungeon->IsCropDungeon());
            Switch(HudWidget::CropParty, dungeon->IsCropDungeon());
        }
    const bool nightmare = world->CurCurMapData() && world->CurCurMapData()->IsNightmareMap;
    if (bfNMQuestUI) bfNMQuestUI->SetActiveUI(nightmare);
    if (questUI) questUI->SetAcitveView(!nightmare);
}
