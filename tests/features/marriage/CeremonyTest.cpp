#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/features/marriage/WeddingTest.h"

namespace {

using enum WeddingStep;

class CeremonyTest : public WeddingTest {};

TEST_F(CeremonyTest, GroomPlaysTheWholeWedding) {
    JoinAs(RoleType::Groom);
    OpenHall([this] { Picture("wedding-open"); });
    EnterHall(Partner());
    Wait(1);
    Picture("wedding-hall");
    Tap("I'm ready");
    Wait(0.5);
    EXPECT_TRUE(Sees("Not yet"));
    EXPECT_NE(WhyNot("Start"), "") << "the bride isn't ready";
    Partner().Ask(Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", true}}));
    Wait(0.5);
    Picture("wedding-both-ready");
    Tap("Start");
    Wait(2);
    Picture("wedding-1-announced");
    const struct {
        WeddingStep step;
        double after;
        const char* name;
    } moments[] = {{MoveToPos, 2, "2-to-the-altar"},
                   {WeddingProcedure1, 2.4, "3-bow"},
                   {WeddingProcedure2, 1.5, "4-speech"},
                   {WeddingProcedure3, 2.6, "5-rings"},
                   {Objection, 3, "6-interrupted"}};
    for (const auto& each : moments) {
        UntilStep(each.step);
        Wait(each.after);
        Picture(std::string("wedding-") + each.name);
    }
    for (const char* name : {"6a", "6b", "6c", "6d", "6e", "6f", "6g", "6h"}) {
        Wait(5);
        Picture(std::string("wedding-") + name);
    }
    OnServer([](::User& user) { PlayedBy(user).hp = 1; });
    Me().playerHealth->SetHP(1); // as if after a duel
    UntilStep(SpawnMonster);
    EXPECT_EQ(Me().playerHealth->HpPercent(), 1);
    Wait(3);
    Picture("wedding-7-fight");
    ClearMonsters();
    UntilStep(BattleFinished);
    Wait(3);
    Picture("wedding-8-calm");
    UntilStep(DoKiss);
    Wait(4.6);
    Picture("wedding-9-kiss");
    UntilStep(ReadyBouquet);
    Wait(3);
    Picture("wedding-9-announced-bouquet");
    Wait(3);
    Partner().Ask(Protocol::RESULT_WEDDING_HALL_BOUQUET);
    UntilStep(TossBouquet);
    Wait(2);
    Picture("wedding-10-bouquet");
    UntilStep(ThankYou);
    Wait(4);
    Picture("wedding-11-farewell");
    UntilStep(FinishWedding);
    Wait(2);
    Picture("wedding-12-free");
    EXPECT_TRUE(Own().CurrentUserMarryInfo.IsMarried);
    EXPECT_TRUE(Hall()->CanPlayerSocialMotion());
    Tap("Leave");
    Tap("OK");
    UntilPlaying(101);
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
}

TEST_F(CeremonyTest, BrideIsMarriedWithoutTappingAnything) {
    JoinAs(RoleType::Bride);
    OpenHall();
    EnterHall(Partner());
    Tap("I'm ready");
    Partner().Ask(Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", true}}));
    Partner().Send(Protocol::RESULT_WEDDING_HALL_START, Keys({}));
    Partner().Settle();
    UntilStep(SpawnMonster, 120);
    Wait(3);
    ClearMonsters();
    UntilStep(ReadyBouquet);
    UntilStep(FinishWedding, 120);
    EXPECT_TRUE(Own().CurrentUserMarryInfo.IsMarried);
}

TEST_F(CeremonyTest, FallenPlayerRevivesInTheHall) {
    JoinAs(RoleType::Groom);
    OpenHall();
    const auto fall = [this] {
        OnServer([](::User& user) { PlayedBy(user).hp = 0; });
        Me().playerHealth->StartPlayDeath();
        Wait(4);
        EXPECT_TRUE(Sees("You have fallen"));
        EXPECT_FALSE(Sees("Return to town"));
    };
    fall();
    Picture("wedding-fallen");
    Wait(60);
    EXPECT_FALSE(Me().CharacterState().isDying || Sees("You have fallen"));
    ASSERT_TRUE(Hall());
    fall();
    OnServer([](::User& user) { // the last monster dies
        WeddingHall& hall = WeddingHall::Of(user);
        hall.step = SpawnMonster;
        for (auto& [key, monster] : Monsters::Of(*hall.room).all) monster.hp = 0;
        hall.SomethingDied();
    });
    Wait(1);
    EXPECT_FALSE(Me().CharacterState().isDying || Sees("You have fallen"));
}

/// The parameter is the step of the ceremony at which the player comes in, and leaves again.
class HallEntryTest : public CeremonyTest, public testing::WithParamInterface<int> {};

TEST_P(HallEntryTest, PlayerCanEnterAndLeaveAtAnyStep) {
    const WeddingStep step{static_cast<uint8_t>(GetParam())};
    const RoleType role = GetParam() % 3 == 0   ? RoleType::Bride
                          : GetParam() % 3 == 1 ? RoleType::Attendant
                                                : RoleType::Groom;
    JoinAs(role);
    OnServer([&](::User& user) {
        WeddingHall& hall = WeddingHall::Open(*WhoPlays(user.world, isa->cid));
        hall.Invite(user);
        hall.Invite(*WhoPlays(user.world, corin->cid));
        hall.step = step;
    });
    Wait(1);
    if (role == RoleType::Attendant) {
        if (GetParam() == 1) Picture("wedding-card");
        Tap("I'm coming!");
        Wait(1);
    } else {
        Tap("OK");
    }
    UntilInHall();
    ASSERT_TRUE(Hall() && Hall()->Procedure());
    Wait(3);
    EXPECT_EQ(Now(), step);
    EXPECT_EQ(Hall()->Procedure()->PlayerRoleInWedding, role);
    const bool doublesAct = step >= NotifyStart && step != SpawnMonster && step <= ThankYou;
    EXPECT_EQ(Hall()->Procedure()->IsGroomBridePCIActive, !doublesAct);
    Picture("wedding-enter-" + std::to_string(GetParam()));
    if (step == ThankYou) EXPECT_FALSE(Hall()->Procedure()->Bouquet->ActiveInScene()) << "the bouquet has been thrown";

    if (step == ReadyBouquet && role != RoleType::Attendant) Tap("Cancel"); // the partner isn't called back
    Tap("Leave");
    Tap("OK");
    UntilPlaying(101);
    Wait(1);
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    EXPECT_TRUE(UIInputManager::Instance()->attackButton.IsActive());
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    EXPECT_EQ(StageMapCamera::Main()->tkCamera->ZoomFactor(), 1);
    int server, marriage;
    EXPECT_FALSE(WeddingManager::Instance()->GetInvitationInfo(server, marriage));
    EXPECT_TRUE(Me().Object().ActiveInScene());
}

INSTANTIATE_TEST_SUITE_P(EachStep, HallEntryTest, testing::Range(1, 15));

} // namespace
