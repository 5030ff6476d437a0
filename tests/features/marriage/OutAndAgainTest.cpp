#include "features/marriage/ceremony/CharModelControl.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/features/marriage/WeddingTest.h"
#include "tests/support/Pad.h"
#include "tests/support/ground/Sight.h"

namespace {

using enum WeddingStep;

/// The ways out of the hall, and whether the next wedding works afterwards.
class OutAndAgainTest : public WeddingTest {
protected:
    static bool HasWall() { // the wall between the couple and their guests
        return TILEATR{GameSettingsManager::Instance()->atrData(18, 30)} == TILEATR::LeftWall;
    }
    void ExpectFree() {
        UntilPlaying(101);
        Wait(1);
        EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
        EXPECT_TRUE(UIInputManager::Instance()->isEnabled && Me().Object().ActiveInScene());
    }
};

TEST_F(OutAndAgainTest, DoorAndBackKeyLeadOut) {
    JoinAs(RoleType::Groom);
    OpenHall();
    Back();
    Wait(0.3);
    Picture("wedding-back-key");
    Tap("NoButton");
    Wait(0.3);
    ASSERT_TRUE(Hall());
    Back();
    Wait(0.3);
    Tap("YesButton");
    ExpectFree();

    OpenHall();
    Me().playerMovement->SetToPosition(14.4f, -6.08f);
    Wait(0.5);
    Picture("wedding-door");
    PushPad(*this, {0, 40});
    ExpectFree();
}

TEST_F(OutAndAgainTest, UnreadableHallReturnsToTheField) {
    ExpectError("");
    JoinAs(RoleType::Groom);
    for (const Record& contents : {Keys({{"7", 99999}}), Keys({{"7", 50001}, {"8", std::string("?")}})}) {
        OpenHall();
        Push(Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO, contents);
        ExpectFree();
    }
    Push(Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO, Keys({{"7", 99999}})); // before the player is in the hall
    Wait(1);
    ExpectFree();
    OpenHall();
}

TEST_F(OutAndAgainTest, PlayerWithoutFireworksIsLedToTheirSeller) {
    JoinAs(RoleType::Attendant);
    OnServer([&](::User& user) { WeddingHall::Open(*WhoPlays(user.world, corin->cid)).Invite(user); });
    Wait(1);
    Tap("I'm coming!");
    UntilInHall();
    Me().playerMovement->SetToPosition(9, -6.08f); // in the middle of the screen
    Wait(1);
    const auto slot = BattleFieldUI::Instance()->ObjectOf(HudWidget::SocialMotionSlot);
    const Vector3 feet = Me().modelRoot->Position();
    const Rect place = Sight::OnScreen(*Me().modelRoot, {feet.x, feet.y, 0.01f, 0.01f});
    EXPECT_FALSE(Sight::TouchArea(*slot->GetInChildren<Kit2dUIItem>()).Contains({place.x, place.y}));
    Tap("btnSocialMotionSlot");
    Wait(0.3);
    Tap("YesButton");
    for (int waited = 0; waited < 20 && PixelOf(Me()).x < 1260; waited++) Wait(0.25);
    Wait(1);
    Picture("wedding-fireworks");
    Tap("Buy");
    Wait(2);
    Tap("Next");
    Wait(2);
    Picture("wedding-fireworks-shop");
    EXPECT_TRUE(Sees("Firework"));
}

TEST_F(OutAndAgainTest, SecondWeddingWorksLikeTheFirst) {
    JoinAs(RoleType::Groom);
    for (const char* which : {"first", "second"}) {
        SCOPED_TRACE(which);
        OpenHall();
        EnterHall(Partner());
        EXPECT_EQ(Now(), WaitWeddingStart);
        Partner().Ask(Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", true}}));
        Tap("I'm ready");
        Wait(0.5);
        Tap("Start");
        UntilStep(WeddingProcedure1);
        Wait(2);
        const auto& procedure = *Hall()->Procedure();
        EXPECT_FALSE(procedure.IsGroomBridePCIActive);
        ASSERT_TRUE(procedure.groom.dummy && procedure.bride.dummy);
        Partner().Ask(Protocol::MARRY_WEDDING_HALL_EXIT);
        EnterHall(Partner());
        Wait(0.5);
        EXPECT_FALSE(procedure.bride.character->uiRoot->ActiveSelf()) << "only the stand-in has a shadow";
        EXPECT_TRUE(HasWall());
        Picture(std::string("wedding-again-") + which);
        UntilStep(SpawnMonster);
        Wait(3);
        ClearMonsters();
        UntilStep(ReadyBouquet);
        Wait(5);
        Partner().Ask(Protocol::RESULT_WEDDING_HALL_BOUQUET);
        UntilStep(FinishWedding);
        Wait(2);
        EXPECT_TRUE(Own().CurrentUserMarryInfo.IsMarried && procedure.IsGroomBridePCIActive);
        EXPECT_FALSE(HasWall());
        Tap("Leave");
        Tap("OK");
        ExpectFree();
        Partner().Ask(Protocol::MARRY_WEDDING_HALL_EXIT);
        Wait(0.5);

        // The two separate and become engaged again.
        OnServer([this](::User& user) {
            auto& all = Marriages::In(user.world);
            all.End(user.world, *all.Of(isa->cid), isa->cid);
        });
        Wait(1.5);
        Tap("OK");
        Wait(1);
        EXPECT_FALSE(Own().IsAlreadyMarry);
        OnServer([this](::User& user) {
            auto& all = Marriages::In(user.world);
            Marriages::TellOfChange(user.world, all.Engage(user.world, PlayedBy(user).cid, isa->cid, 2101));
        });
        Wait(1);
    }
}

} // namespace
