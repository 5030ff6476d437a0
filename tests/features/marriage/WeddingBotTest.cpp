/*
 * Plays a wedding through to its last step: the test taps for the groom while two bots, a bride
 * and a guest, are stepped every half second, and afterwards the player must count as married.
 */
#include "sample/server/marriage/WeddingBot.h"
#include "tests/features/marriage/WeddingTest.h"

namespace {

using WeddingBotTest = WeddingTest;

TEST_F(WeddingBotTest, SoloPlayerCanMarryABot) {
    JoinAs(RoleType::Groom);
    WeddingBot bride(Partner()), guest(*corin);
    const auto pass = [&](double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.5) {
            Partner().Settle();
            corin->Settle();
            bride.Step();
            guest.Step();
            Partner().heard.clear();
            corin->heard.clear();
            Wait(0.5);
        }
    };
    WeddingManager::Instance()->RequestOpenWeddinHall();
    Wait(1);
    Tap("OK");
    UntilInHall();
    WeddingManager::Instance()->RequestInviteUser(0, corin->cid);
    pass(10);
    Tap("OK"); // closes the message that the invitation was sent
    EXPECT_TRUE(Seen(Partner().cid) && Seen(corin->cid));
    int place = 0;
    // The server's position for Corin is the one that the bot must have adopted.
    server.Do([&](World& world) { place = PlayedBy(*WhoPlays(world, corin->cid)).x; });
    EXPECT_EQ(corin->X(), place) << "otherwise the guest's next step would start from the old position in town";
    Tap("I'm ready");
    Wait(0.5);
    Tap("Start");
    // Gives up after 60 rounds of 4 seconds, so a stalled ceremony fails the check below instead
    // of looping forever.
    for (int waited = 0; waited < 60 && Now() != WeddingStep::FinishWedding; waited++) pass(4);
    EXPECT_EQ(Now(), WeddingStep::FinishWedding);
    EXPECT_TRUE(Own().CurrentUserMarryInfo.IsMarried);
}

} // namespace
