#include "features/dungeon/party/DungeonUI.h"

#include "engine/Fields.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/local/GameScene_PlayLocal.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/hud/notices/TellInField.h"
#include "game/presentation/BattleDisplay.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(DungeonUI);

static constexpr int NotBeforeStartText = 264301;

static Ref<GameScene_PlayLocal> SoloScene() {
    return As<GameScene_PlayLocal>(GameSceneManager::Instance()->GameScene_Base);
}

static void CloseIfOpen(const UIControlType* type) {
    if (const auto open = OrvaneUIManager::FindUIControlByUIView(type)) open->Close();
}

static void Leave() {
    BattleDisplay::Instance()->bd_OnScreenAlert.Reset();
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene == GameScene::MultiDungeon) DungeonCommands::ExitMultiDungeon();
    if (scene == GameScene::Wedding) WeddingManager::Instance()->RequestExitWeddingHall();
    if (scene != GameScene::LocalDungeon) return;
    if (const auto solo = SoloScene()) solo->ExitScene();
    CloseIfOpen(UIControlType::GAME_POPUP_REBIRTH);
}

void DungeonUI::SetActive(bool active) {
    Object().SetActive(active);
    CloseIfOpen(UIControlType::COMMON_POPUP_YESorNO_NORMAL);
}

void DungeonUI::OnClickSettingBtn() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SETTING); }

void DungeonUI::OnClickDungeonExitBtn() {
    const auto solo = SoloScene();
    if (solo && solo->waitingStart) TellInField(NotBeforeStartText);
    else OrvaneUIManager::YesNoPopup(cText::GetText(DungeonCommands::AskToLeaveText), Leave);
}

void DungeonUI::NameFields(Fields& f) {
    f.Action("OnClickSettingBtn", &DungeonUI::OnClickSettingBtn);
    f.Action("OnClickDungeonExitBtn", &DungeonUI::OnClickDungeonExitBtn);
}
