#include "tests/support/FieldTest.h"
#include "user/character/UserCharacterData.h"

class RecallTest : public FieldTest {
protected:
    void Return() {
        Tap("Town");
        Tap("OK");
    }
};

TEST_F(RecallTest, FirstReturnIsFreeAndTheNextCostsGold) {
    Join({.map = 102, .gold = 150});
    Return();
    UntilPlaying(101);
    EXPECT_EQ(Own().Gold(), 150);
    Own().SetRemainRecallableTime(90500);
    Wait(0.1);
    EXPECT_EQ(Read("remainRecallTimeTMesh"), "01:30");

    Return();
    Wait(1);
    UntilPlaying(101);
    EXPECT_EQ(Own().Gold(), 50);
    Own().SetRemainRecallableTime(1500);
    Own().SetGold(150);
    Tap("Town");
    EXPECT_TRUE(Sees("Pay to go back"));
    Wait(3);
    EXPECT_FALSE(Sees("Pay to go back")) << "the free return became available before the question was answered";
    EXPECT_FALSE(Sees("00:"));
    Tap("OK");
    Wait(1);
    UntilPlaying(101);
    EXPECT_EQ(Own().Gold(), 150);
}

TEST_F(RecallTest, RefusalLeavesNoOpenRequest) {
    Join({.map = 102});
    OnServer([](::User& user) {
        user.world.answers[Protocol::REQUEST_RETURN_TOWN] = [](auto&, auto&, auto&) {
            throw Refused{ResultCode::NOT_ENOUGHT_GOLD};
        };
    });
    Return();
    Wait(1);
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    EXPECT_TRUE(Own().IsRecallable());
    Tap("OK"); // closes the message with the server's reason
    Wait(1);
    EXPECT_TRUE(CanTap("Town"));
}
