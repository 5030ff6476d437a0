#include "game/world/CommonUtilField.h"

#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/ui/scenes/GameSceneManager.h"

namespace CommonUtil {

static const GameScene* SceneOf(MapInfoType kind) {
    switch (kind) {
    case MapInfoType::FIELD:
    case MapInfoType::SAFETY_ZONE: return GameScene::Field;
    case MapInfoType::DUNGEON: return GameScene::MultiDungeon;
    case MapInfoType::HOUSE: return GameScene::House;
    case MapInfoType::PVP: return GameScene::PVP;
    case MapInfoType::LOCAL: return GameScene::LocalDungeon;
    case MapInfoType::WEDDING: return GameScene::Wedding;
    default: return nullptr;
    }
}

bool CheckExitPortalGameScene(const GameScene* scene, MapInfoType exitKind) {
    return scene == GameScene::House && SceneOf(exitKind) == GameScene::Field;
}

bool CheckIsSameGameScene(MapInfoType kind) {
    return SceneOf(kind) && SceneOf(kind) == GameSceneManager::Instance()->CurScene();
}

bool IsField() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return !GameSettingsManager::Instance()->IsTimeLimitField && scene != GameScene::MultiDungeon &&
           scene != GameScene::LocalDungeon && scene != GameScene::PVP && scene != GameScene::Wedding;
}

} // namespace CommonUtil
