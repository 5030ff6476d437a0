#include "engine/BigEndian.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/movement/MultiData.h"
#include "game/character/player/movement/MultiPlayerMovement.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/character/player/movement/PlayerMulti.h"
#include "game/hub/Channel.h"
#include "tests/support/FieldTest.h"

using testing::AllOf, testing::Contains, testing::Each, testing::ElementsAre, testing::IsEmpty, testing::Le,
    testing::Not, testing::ResultOf, testing::SizeIs;
using enum HORIZONTALINPUT;
using Kind = MovementPacketType;
using Bytes = std::vector<uint8_t>;

class OwnStepsTest : public FieldTest {
protected:
    OwnStepsTest() {
        Join({.x = 400});
        Wait(0.2);
        Sent();
    }
    static PlayerBaseMovement& Legs() { return *Me().playerMovement; }
    void Steer(HORIZONTALINPUT h, bool jump, double seconds) {
        Legs().SetInput(h, {}, jump);
        Wait(seconds);
    }
    /// Returns the steps sent since the last call.
    std::vector<Bytes> Sent() {
        Settle();
        std::vector<Bytes> fresh;
        for (; read < steps.size(); read++) fresh.push_back(steps[read]->GetByteArray("1")->Bytes);
        return fresh;
    }
    std::vector<Kind> Kinds() {
        std::vector<Kind> kinds;
        for (const Bytes& bytes : Sent()) kinds.push_back(Kind{bytes[4]});
        return kinds;
    }
    const std::vector<std::shared_ptr<GSObject>>& steps = Watch(Protocol::REQUEST_FIELD_MOVE_USER);
    size_t read = 0;
};

TEST_F(OwnStepsTest, RecordHasTheExpectedBytes) {
    ASSERT_EQ(Own().CID, 101);
    Legs().SetToPosition(4, 3.5);
    Me().multiManager->SendIdlePacket(true);
    EXPECT_THAT(Sent(), ElementsAre(Bytes{0, 0, 0, 101, 0, 0x20, 0, 0, 0x01, 0x90, 0xff, 0xff, 0xfe, 0xa2}));
}

TEST_F(OwnStepsTest, OnlyChangesAreSentAndTheServerFollows) {
    Steer(LEFT, false, 0.5);
    const auto walk = Sent();
    ASSERT_THAT(walk, Not(IsEmpty()));
    EXPECT_THAT(walk, AllOf(SizeIs(Le(2)), Each(ResultOf([](const Bytes& b) { return b[4] << 8 | b[5]; }, 0x0121))));
    Steer(NONE, false, 0.5);
    EXPECT_THAT(Kinds(), ElementsAre(Kind::Idle));
    OnServer([at = PixelOf(Me())](::User& user) {
        EXPECT_NEAR(PlayedBy(user).x, at.x, 1);
        EXPECT_NEAR(PlayedBy(user).y, at.y, 1);
    });

    Steer(NONE, true, 0.1);
    const auto jump = Sent();
    ASSERT_THAT(jump, ElementsAre(SizeIs(22)));
    EXPECT_EQ(jump[0][5], 0x10);
    EXPECT_GT(BigEndian::Read<int>(&jump[0][18]), BigEndian::Read<int>(&jump[0][10]) + 100) << "the hero is rising";
    Steer(NONE, false, 2);
    Sent();

    Steer(LEFT, false, 3);
    EXPECT_THAT(Kinds(), Contains(Kind::Blocked).Times(1));
}

TEST_F(OwnStepsTest, StepsWaitForTheEndOfAnAttack) {
    Steer(RIGHT, false, 0.2);
    Sent();
    Me().characterState->isAttacking = true;
    Steer(NONE, false, 0.3);
    EXPECT_THAT(Sent(), IsEmpty());
    Me().characterState->isAttacking = false;
    Me().playerAttack->OnPlayerAttackEnd();
    EXPECT_THAT(Kinds(), ElementsAre(Kind::Idle));
}

TEST_F(OwnStepsTest, StepsWaitDuringAMapChange) {
    auto& channel = OwnChannel();
    channel.OnRequest();
    Steer(LEFT, false, 0.5);
    Steer(NONE, false, 0.2);
    Me().multiManager->SendIdlePacket(true);
    EXPECT_THAT(Sent(), IsEmpty()) << "the server would apply these steps to the new map";
    channel.OnRefused();
    Wait(0.2);
    OnServer(
        [at = PixelOf(Me())](::User& user) { EXPECT_NEAR(PlayedBy(user).x, at.x, 1) << "the hero has stayed there"; });
}

TEST_F(OwnStepsTest, CopyControlledBySentStepsTakesTheSameWay) {
    FieldBot twin(server, {.name = "Twin", .x = 400, .y = 800});
    Wait(0.5);
    float farthest = 0;
    const auto steer = [&](HORIZONTALINPUT h, bool jump, int frames) {
        Legs().SetInput(h, {}, jump);
        while (frames--) {
            Step(0.02);
            for (const Bytes& bytes : Sent()) {
                ByteArray record(bytes);
                record.Position = 4;
                Seen(twin.cid)->multiManager->OnReceivePacket(record, 0);
            }
            const Vector2 gap = PixelOf(Me()) - PixelOf(*Seen(twin.cid));
            farthest = std::max(farthest, std::hypot(gap.x, gap.y));
        }
    };
    steer(RIGHT, false, 30);
    steer(RIGHT, true, 5);
    steer(RIGHT, false, 15);
    steer(LEFT, true, 5);
    steer(LEFT, false, 90);
    steer(NONE, false, 60);
    EXPECT_LT(farthest, 48);
    EXPECT_NEAR(PixelOf(*Seen(twin.cid)).x, PixelOf(Me()).x, 1);
    EXPECT_NEAR(PixelOf(*Seen(twin.cid)).y, PixelOf(Me()).y, 1);
    EXPECT_EQ(Seen(twin.cid)->characterState->facingDirection, -1);
}

class ReplayTest : public FieldTest {
protected:
    ReplayTest() {
        Join();
        Wait(0.5);
    }
    MultiPlayerMovement& Copy() { return *Seen(isa.cid)->multiPlayerMovement; }
    void Tell(Kind kind, float x, HORIZONTALINPUT h = NONE, int facing = 1) {
        Copy().Admit({kind, h, {}, kind == Kind::JumpUp, x, 8, facing});
    }
    float X() { return Copy().PlayerPosition().x; }
    FieldBot isa{server, {.name = "Isa", .x = 400, .y = 800}};
};

TEST_F(ReplayTest, DistantOrTooManyRecordsMoveTheCopyDirectly) {
    Tell(Kind::HorizontalMove, 6.9f, RIGHT);
    EXPECT_NEAR(X(), 4, 0.01);
    Tell(Kind::Idle, 8.5f);
    EXPECT_NEAR(X(), 8.5, 0.01);
    for (int i = 0; i < 9; i++) Tell(Kind::Idle, 8);
    EXPECT_EQ(Copy().Waiting(), 10);
    Tell(Kind::Idle, 7);
    EXPECT_EQ(Copy().Waiting(), 1);
    EXPECT_NEAR(X(), 7, 0.01);
}

TEST_F(ReplayTest, UnreachableCheckpointMovesTheCopyAfterItsAttack) {
    // lasts for 1.2 seconds
    Copy().Object().Get<PlayerBaseAttack>()->Attack(11002, 1, eAttackProtocolType::JOBSKILL, 0);
    Tell(Kind::Blocked, 4);
    Tell(Kind::HorizontalMove, 6);
    Wait(1);
    EXPECT_NEAR(X(), 4, 0.01);
    Wait(0.3);
    EXPECT_NEAR(X(), 6, 0.01);
}

TEST_F(ReplayTest, TurnMessagesCountOnlyInTheAir) {
    Tell(Kind::ChangeFacingDirection, 4, NONE, -1);
    Wait(0.1);
    EXPECT_EQ(Copy().CurrentFacingDirection(), 1);
    Tell(Kind::HorizontalMove, 4, RIGHT);
    Tell(Kind::JumpUp, 5);
    Wait(0.1);
    EXPECT_NEAR(X(), 5, 0.01);
    EXPECT_EQ(Copy().Waiting(), 0);
    Tell(Kind::ChangeFacingDirection, 5, NONE, -1);
    Wait(0.1);
    EXPECT_EQ(Copy().CurrentFacingDirection(), -1);
}

TEST(MultiDataTest, JumpHasTheExpectedBytes) {
    JumpMultiData jump, back;
    jump.extraJumpPower = 2;
    jump.hor = 1;
    jump.startPosX = 2.567f;
    jump.startPosY = -1;
    jump.jumpCount = 2;
    ByteArray bytes;
    jump.Write(bytes);
    EXPECT_EQ(bytes.Bytes, (Bytes{0x40, 0, 0, 0, 1, 0, 0, 1, 0, 0xff, 0xff, 0xff, 0x9c, 2}));
    back.Read(bytes);
    EXPECT_FLOAT_EQ(back.startPosX, 2.56f);
}
