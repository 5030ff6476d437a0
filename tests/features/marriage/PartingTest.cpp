#include "sample/server/marriage/WeddingBot.h"
#include "tests/features/marriage/WeddingTest.h"

namespace {

using enum WeddingStep;

/// What happens to a wedding or a divorce when one of the two is offline or deleted.
class PartingTest : public WeddingTest {
protected:
    void Pass(WeddingBot& bride, double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.5) {
            Partner().Settle();
            bride.Step();
            Partner().heard.clear();
            Wait(0.5);
        }
    }
    static void Delete(FieldBot& bot, const std::string& name, const std::function<void()>& wait) {
        const Record hero = Keys({{"1", bot.cid}, {"2", name}});
        bot.Ask(Protocol::DELETE_CHARACTER_PRE, hero);
        wait();
        bot.Ask(Protocol::DELETE_CHARACTER_COMPLETE, hero);
    }
};

TEST_F(PartingTest, HallClosesIfTheGroomIsDeleted) {
    JoinAs(RoleType::Attendant);
    OnServer([&](::User& user) { WeddingHall::Open(*WhoPlays(user.world, corin->cid)).Invite(user); });
    Wait(1);
    Tap("I'm coming!");
    UntilInHall();
    Wait(1);
    Delete(*corin, "Corin", [this] { Wait(61); });
    UntilPlaying(101);
    Wait(1);
    Picture("wedding-called-off");
    EXPECT_TRUE(Sees("That wedding is over."));
    Tap("OK");
    int server, marriage;
    EXPECT_FALSE(WeddingManager::Instance()->GetInvitationInfo(server, marriage));
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    OnServer([](::User& user) { EXPECT_FALSE(WeddingHall::Find(user.world, 1)); });
}

TEST_F(PartingTest, BrideWaitsForTheGroomAndReturnsForTheBouquet) {
    JoinAs(RoleType::Groom);
    WeddingBot bride(Partner());
    WeddingManager::Instance()->RequestOpenWeddinHall();
    Pass(bride, 10);
    EXPECT_TRUE(bride.IsAway());
    Pass(bride, 65);
    EXPECT_FALSE(bride.IsAway()) << "the groom hasn't come";
    Tap("OK");
    UntilInHall();
    OnServer([](::User& user) {
        WeddingHall& hall = WeddingHall::Of(user);
        hall.step = ReadyBouquet;
        hall.Invite(*WhoPlays(user.world, hall.bride));
    });
    Pass(bride, 15);
    EXPECT_EQ(Now(), TossBouquet) << "the bride was called back";
}

TEST_F(PartingTest, DivorceCountsEvenIfThePartnerHasLeft) {
    JoinAs(RoleType::Groom);
    OnServer([&](::User& user) {
        Couple& couple = Marriages::Own(user);
        couple.isMarried = true;
        Marriages::TellOfChange(user.world, couple);
    });
    Wait(1);
    isa->Send(Protocol::MARRY_DIVORCE_REQUEST, Keys({{"1", std::string("So long")}}));
    isa->Settle();
    Wait(1);
    const int isas = isa->cid;
    CutOff(isa);
    Wait(1);
    Tap("YesButton");
    Wait(1.5);
    EXPECT_FALSE(Own().IsAlreadyMarry);
    OnServer([&](::User& user) {
        EXPECT_FALSE(Marriages::In(user.world).Of(isas));
        EXPECT_TRUE(Marriages::In(user.world).untold.contains(isas)) << "Isa is told when she is back";
    });
}

} // namespace
