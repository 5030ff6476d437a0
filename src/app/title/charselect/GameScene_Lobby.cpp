#include "app/title/charselect/GameScene_Lobby.h"

#include "game/hub/MultiGameManager.h"
#include "game/tutorial/GameScene_Tutorial.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/services/InAppTracker.h"

COMPONENT(GameScene_Lobby);

Ref<GameScene_Lobby> GameScene_Lobby::Current() {
    return As<GameScene_Lobby>(GameSceneManager::Instance()->GameScene_Base);
}

void GameScene_Lobby::Init() { charSelectUI = CreateUI(UIControlType::WINDOW_CHARACTER_SELECT); }

void GameScene_Lobby::OnDestroy() {
    if (!charSelectUI) return;
    charSelectUI->HideUI();
    charSelectUI->CloseIfNotDestoried();
}

void GameScene_Lobby::StartGameMap(const DCharSimpleInfo& selCharSimpleInfo, bool needTutorial) {
    if (!needTutorial || GameScene_Tutorial::IsOver(selCharSimpleInfo.cid))
        return MultiGameManager::Instance()->SendJoinGameMap(selCharSimpleInfo);
    InAppTracker::StartGame();
    GameSceneManager::Instance()->LoadScene(GameScene::Tutorial, [info = selCharSimpleInfo] {
        if (const auto scene = As<GameScene_Tutorial>(GameSceneManager::Instance()->GameScene_Base)) scene->Init(info);
    });
}
