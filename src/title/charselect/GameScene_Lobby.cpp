/*
 * Runs the character selection scene: Init opens the selection window, OnDestroy closes it, and
 * StartGameMap leaves for the game map or the prologue.
 */
#include "title/charselect/GameScene_Lobby.h"

#include "core/scenes/GameSceneManager.h"
#include "data/tables/constants/TrackingEvents.h"
#include "data/user/records/DCharSimpleInfo.h"
#include "field/MultiGameManager.h"
#include "services/IGAWorksImplementation.h"
#include "services/InAppTracker.h"
#include "tutorial/GameScene_Tutorial.h"
#include "ui/framework/manager/UIControlType.h"
#include "ui/framework/windows/OrvaneUIControl.h"

COMPONENT(GameScene_Lobby);

Ref<GameScene_Lobby> GameScene_Lobby::Current() {
    // The cast gives null while another kind of scene is current, so callers must check the
    // result.
    return As<GameScene_Lobby>(GameSceneManager::Instance()->GameScene_Base);
}

void GameScene_Lobby::Init() {
    IGAWorksImplementation::FirstTimeExperience(Constants::Adbrix_SelectCharacter);
    charSelectUI = CreateUI(UIControlType::WINDOW_CHARACTER_SELECT);
}

void GameScene_Lobby::OnDestroy() {
    // There is nothing to close if Init never ran or the window is already gone.
    if (!charSelectUI) return;
    charSelectUI->HideUI();
    charSelectUI->CloseIfNotDestoried();
}

void GameScene_Lobby::StartGameMap(const DCharSimpleInfo& selCharSimpleInfo, bool needTutorial) {
    // Without the tutorial the server is asked to join the map, and the tracking and scene change
    // below are skipped.
    if (!needTutorial) return MultiGameManager::Instance()->SendJoinGameMap(selCharSimpleInfo);
    InAppTracker::StartGame();
    // The callback holds its own copy of the record, because the caller's reference may no longer
    // be valid when the scene has loaded.
    GameSceneManager::Instance()->LoadScene(GameScene::Tutorial, [info = selCharSimpleInfo] {
        if (const auto scene = As<GameScene_Tutorial>(GameSceneManager::Instance()->GameScene_Base)) scene->Init(info);
    });
}
