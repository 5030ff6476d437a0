#include "game/character/player/health/PlayerHealth.h"
#include "game/travel/CommonUtilScene.h"
#include "game/world/CommonUtilField.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/data/tables/maps/MapNames.h"
#include "tests/support/FieldTest.h"

using namespace CommonUtil;

class SceneHelpersTest : public FieldTest {};

TEST_F(SceneHelpersTest, KindsOfMapBelongToScenes) {
    SwitchScene(GameScene::Field);
    EXPECT_TRUE(CheckIsSameGameScene(MapInfoType::SAFETY_ZONE));
    EXPECT_FALSE(CheckIsSameGameScene(MapInfoType::NONE) || CheckIsSameGameScene(MapInfoType::HOUSE));
    EXPECT_TRUE(CheckExitPortalGameScene(GameScene::House, MapInfoType::FIELD));
    EXPECT_FALSE(CheckExitPortalGameScene(GameScene::House, MapInfoType::HOUSE));
    EXPECT_TRUE(IsField());
    GameSettingsManager::Instance()->IsTimeLimitField = true;
    EXPECT_FALSE(IsField());
}

TEST_F(SceneHelpersTest, EveryDropPlaceExceptOneHasAName) {
    for (int place = 49999; place <= 50061; place++)
        EXPECT_EQ(GetSpecialDropMapText(place).empty(), place < 50000 || place == 50027 || place > 50060) << place;
    EXPECT_EQ(GetSpecialDropMapText(50050), Text(269806));
}

TEST_F(SceneHelpersTest, ExitContainsTheDestinationAndHealth) {
    Join();
    ProcessExitToField(Keys({{"1", 400.9f}, {"2", 784.f}, {"3", 102}, {"4", 23}, {"5", 0}}));
    EXPECT_EQ(Hub().requestMapData.mapData->Group, 2);
    EXPECT_EQ(Hub().requestMapData.mapX, 400);
    EXPECT_EQ(Me().playerHealth->HP(), 23);
}
