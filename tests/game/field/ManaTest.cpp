#include "features/housing/scene/HouseCommands.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/server/housing/House.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"

/// Each scene creates the hero's model again, but the mana must stay the same.
TEST_F(FieldTest, ManaStaysTheSameOnEnteringAndLeavingAHouse) {
    constexpr uint8_t wizard = 3;
    Join({.job = wizard, .level = 30, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    const auto share = [] {
        const PlayerHealth& health = *Me().playerHealth;
        return static_cast<float>(health.MP()) / static_cast<float>(health.MaxMP());
    };
    Wait(0.5);
    EXPECT_EQ(share(), 1);
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
    ASSERT_TRUE(UntilScene(GameScene::House));
    Wait(4);
    EXPECT_EQ(share(), 1);
    HouseCommands::ExitHouse();
    UntilPlaying(101);
    Wait(0.5);
    EXPECT_EQ(share(), 1);
}
