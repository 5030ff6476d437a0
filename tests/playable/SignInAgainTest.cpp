// A player who restarts the app during a map change can sign in and play on.
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "tests/support/FieldTest.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

class SignInAgainTest : public FieldTest, public testing::WithParamInterface<int> {};

TEST_P(SignInAgainTest, DuringAMapChange) {
    Join({.level = 10, .map = 102});
    const int cid = Own().CID;
    MAPEVENT portal{};
    portal.No = 5;
    Hub().Request_Move_FieldMap(portal);
    Settle();
    for (int frame = 0; frame < GetParam(); frame++) Step(0.03);
    ASSERT_TRUE(GameSettingsManager::Instance()->IsDuringMapProcess());

    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(101);
    EXPECT_FALSE(Masked());
}

INSTANTIATE_TEST_SUITE_P(AtFrame, SignInAgainTest, testing::Values(1, 4, 30));

} // namespace
