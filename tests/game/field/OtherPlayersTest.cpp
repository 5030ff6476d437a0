#include "game/character/player/health/PlayerHealth.h"
#include "game/world/GameSettingsManager.h"
#include "sample/server/Packed.h"
#include "sample/server/field/Revival.h"
#include "sample/server/field/fight/Rewards.h"
#include "tests/support/FieldTest.h"
#include "user/records/DCharSimpleInfo.h"

using testing::ElementsAre;
using enum HORIZONTALINPUT;

class OtherPlayersTest : public FieldTest {
protected:
    static std::shared_ptr<UserCharacterData> DataOf(int cid) { return Seen(cid)->userCharacterData; }
    static std::shared_ptr<GSObject> LevelUp(int cid) {
        return Keys({{"lv2", Keys({{"1", cid}, {"2", int16_t{6}}, {"3", 700}, {"4", 90}})}});
    }
    /// Waits until the player's model has been loaded in the background, in real time.
    void UntilBuilt(int cid) {
        ASSERT_TRUE(UntilInNoTime([=] { return Seen(cid) && Seen(cid)->m_bAlreadyCharacterCallBackCalled; }));
        Wait(0.5);
    }
    /// Joins, and calls `asItLoads` behind the loading screen, where messages from the server have to wait, and
    /// `asItStands` when the map is complete but not yet playable.
    void JoinMeanwhile(const std::function<void()>& asItLoads, const std::function<void()>& asItStands) {
        const DCharSimpleInfo hero = MakeCharacter();
        const auto world = GameSettingsManager::Instance();
        Handlers handlers;
        bool loads = false, stands = false;
        world->OnStartMapChange.Add(&handlers, [&] { loads = true; });
        world->OnCompletedMapChange.Add(&handlers, [&] { stands = true; });
        Hub().SendJoinGameMap(hero);
        ASSERT_TRUE(Until([&] { return loads; }));
        asItLoads();
        ASSERT_TRUE(Until([&] { return stands; }));
        asItStands();
        UntilPlaying(101);
    }
    const Hero Isa{.name = "Isa", .job = 2, .gender = 2, .level = 5, .x = 420, .y = 800};
};

TEST_F(OtherPlayersTest, OtherPlayerEntersWalksJumpsAndLeaves) {
    const FieldBot early(server, {.name = "Bo", .job = 3, .x = 200, .y = 800});
    Join();
    Hub().OnOtherPlayerEnter.Add(nullptr, [this](int) { heard.push_back("enter"); });
    Hub().OnOtherPlayerExit.Add(nullptr, [this](int) { heard.push_back("exit"); });
    ASSERT_TRUE(Seen(early.cid));

    std::optional<FieldBot> isa(std::in_place, server, Isa);
    const int cid = isa->cid;
    UntilBuilt(cid);
    EXPECT_EQ(DataOf(cid)->Name(), "Isa");
    EXPECT_EQ(DataOf(cid)->Level(), 5);
    EXPECT_NEAR(PixelOf(*Seen(cid)).x, isa->X(), 1);

    isa->Walk(RIGHT);
    Wait(0.5);
    EXPECT_EQ(Seen(cid)->characterState->movementState, MovementStates::Move);
    EXPECT_NEAR(PixelOf(*Seen(cid)).x, isa->X(), 30);
    isa->Stop();
    Wait(0.2);
    EXPECT_NEAR(PixelOf(*Seen(cid)).x, isa->X(), 1);
    const float ground = PixelOf(*Seen(cid)).y;
    isa->Jump();
    Wait(0.25);
    EXPECT_LT(PixelOf(*Seen(cid)).y, ground - 30);
    Picture("field_others");
    Wait(1.5);
    EXPECT_NEAR(PixelOf(*Seen(cid)).y, ground, 1);

    Push(Protocol::REQUEST_MOVE_FIELD_PORTAL, Keys({{"1", 900.f}, {"2", 784.f}, {"3", 101}, {"4", cid}}));
    const auto standing = Packed(cid, uint8_t{0}, uint8_t{0}, 1000, -800);
    Push(Protocol::REQUEST_FIELDMAP_ALLSEND, Keys({{"1", standing}, {"t", int64_t{1}}}));
    Wait(0.1);
    EXPECT_NEAR(PixelOf(*Seen(cid)).x, 1000, 1);

    isa.reset();
    EXPECT_TRUE(UntilInNoTime([=] { return !Seen(cid); }));
    EXPECT_THAT(Heard(), ElementsAre("enter", "exit"));
}

TEST_F(OtherPlayersTest, PlayerLeavingDuringMapLoadDisappears) {
    std::optional<FieldBot> isa;
    int cid = 0;
    JoinMeanwhile([&] { cid = isa.emplace(server, Isa).cid; }, [&] { CutOff(isa); });
    ASSERT_NE(cid, 0);
    EXPECT_FALSE(Seen(cid));
}

TEST_F(OtherPlayersTest, PlayerWhoDiedEarlierIsSeenLyingDown) {
    FieldBot isa(server, Isa);
    server.Do([&](World& world) { PlayedBy(*WhoPlays(world, isa.cid)).hp = 0; });
    Join({.x = 600});
    UntilBuilt(isa.cid);
    Wait(2);
    Picture("field_fallen");
    EXPECT_TRUE(Seen(isa.cid)->characterState->isDying);
    isa.Send(Protocol::REQUEST_REVIVAL_PLAYER, Keys({{"1", uint8_t{1}}}));
    isa.Settle();
    Wait(0.5);
    EXPECT_FALSE(Seen(isa.cid)->characterState->isDying);
}

TEST_F(OtherPlayersTest, PlayerWhoStoppedUnnoticedIsSeenAtTheRightPosition) {
    FieldBot isa(server, Isa);
    std::optional<FieldBot> bo;
    const auto stopAt = [](FieldBot& bot, int x) {
        bot.StandAt(x, 800);
        bot.Stop();
    };
    const auto placeOf = [](const FieldBot& bot) { return Seen(bot.cid) ? PixelOf(*Seen(bot.cid)).x : 0; };
    const auto goOn = [&] {
        bo.emplace(server, Hero{.name = "Bo", .x = 900, .y = 800});
        stopAt(isa, 500);
    };
    JoinMeanwhile(goOn, [&] { stopAt(*bo, 800); });
    Wait(1);
    EXPECT_NEAR(placeOf(isa), 500, 1);
    EXPECT_NEAR(placeOf(*bo), 800, 1);

    constexpr int nowhere = 99999; // there is no such map, so the server refuses it
    OnServer([](::User& user) { user.Lag(); });
    Protocol::REQUEST_MOVE_FIELDMAP->Send(Keys({{"1", nowhere}}));
    stopAt(isa, 700);
    Wait(0.1);
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(1);
    EXPECT_NEAR(placeOf(isa), 700, 1);
}

TEST_F(OtherPlayersTest, ModelOfAMovingPlayerAppearsMoving) {
    constexpr int ladder = 1488;
    Join();
    FieldBot isa(server, {.name = "Isa", .x = ladder, .y = 720}), bo(server, {.name = "Bo", .x = 420, .y = 800});
    isa.Step(MovementPacketType::ClimbIdle);
    bo.Walk(RIGHT);
    Settle();
    UntilBuilt(isa.cid);
    UntilBuilt(bo.cid);
    EXPECT_EQ(Seen(isa.cid)->characterState->movementState, MovementStates::Climb);
    EXPECT_EQ(Seen(bo.cid)->characterState->movementState, MovementStates::Move);
}

TEST_F(OtherPlayersTest, LongWalkingPlayerIsSeenAtTheRightPosition) {
    FieldBot isa(server, {.name = "Isa", .level = 5, .map = 102, .x = 300, .y = 800});
    Join({.level = 5});
    isa.Walk(RIGHT);
    Wait(2);
    TakePortal(1);
    UntilBuilt(isa.cid);
    EXPECT_NEAR(PixelOf(*Seen(isa.cid)).x, isa.X(), 60);
    const int before = isa.X();
    Wait(1);
    EXPECT_GT(isa.X(), before + 200);
    EXPECT_NEAR(PixelOf(*Seen(isa.cid)).x, isa.X(), 60) << "she keeps walking";
}

TEST_F(OtherPlayersTest, PlayerWalkingAgainstTheMapsEdgeIsSeenThere) {
    FieldBot isa(server, {.name = "Isa", .level = 5, .map = 102, .x = 300, .y = 784});
    Join({.level = 5});
    isa.Walk(LEFT);
    Wait(20);
    TakePortal(1);
    UntilBuilt(isa.cid);
    EXPECT_NEAR(PixelOf(*Seen(isa.cid)).x, 96, 30);
}

TEST_F(OtherPlayersTest, PositionOfAClimbingPlayerIsCurrent) {
    Join();
    FieldBot isa(server, {.name = "Isa", .x = 1488, .y = 784});
    isa.Step(MovementPacketType::ClimbVerticalMove, NONE, VERTICALINPUT::UP);
    Wait(0.3);
    FieldBot bo(server, {.name = "Bo", .x = 420, .y = 800});
    const auto others = bo.contents->GetGSArray("2");
    const auto met = std::ranges::find(*others, isa.cid, [](const auto& each) { return CidOf(*each.GetGSObject()); });
    ASSERT_TRUE(met != others->end());
    EXPECT_NEAR(met->GetGSObject()->GetFloat("y"), 694, 20);
    bo.Stop();
    for (const auto kind : {MovementPacketType::ClimbIdle, MovementPacketType::ClimbVerticalMove}) {
        const auto bytes = bo.Await(Protocol::REQUEST_FIELD_MOVE_USER)->GetByteArray("1");
        EXPECT_EQ(bytes->ReadInt(), isa.cid);
        const MovementPacket step(*bytes);
        EXPECT_EQ(step.packetType, kind) << "she first grabs the ladder";
        EXPECT_NEAR(step.posy, -694, 20);
    }

    UntilBuilt(isa.cid);
    isa.StandAt(1488, 760); // now the client has to show the same two steps
    isa.Step(MovementPacketType::ClimbIdle);
    isa.Step(MovementPacketType::ClimbVerticalMove, NONE, VERTICALINPUT::UP);
    Wait(0.1);
    EXPECT_EQ(Seen(isa.cid)->characterState->movementState, MovementStates::Climb);
    EXPECT_NEAR(PixelOf(*Seen(isa.cid)).y, 730, 12);
    isa.StandAt(1488, 645); // the ladder passes through the platform here
    isa.Step(MovementPacketType::ClimbIdle);
    Wait(0.1);
    EXPECT_EQ(Seen(isa.cid)->characterState->movementState, MovementStates::Climb);
    EXPECT_FALSE(Seen(isa.cid)->characterState->isHorizontalRope);
}

TEST_F(OtherPlayersTest, PlayerWalkingInTheMapsSecondHalfIsSeenThere) {
    constexpr int toTheWoods = 21;
    FieldBot isa(server, {.name = "Isa", .level = 10, .map = 103, .x = 5000, .y = 784});
    Join({.level = 10, .map = 102});
    isa.Walk(RIGHT);
    Wait(1);
    TakePortal(toTheWoods);
    UntilBuilt(isa.cid);
    EXPECT_NEAR(PixelOf(*Seen(isa.cid)).x, isa.X(), 60);
}

TEST_F(OtherPlayersTest, OnlyPlayersOnTheSameMapAreVisible) {
    Join();
    FieldBot isa(server, Isa);
    isa.TakePortal(1);
    Wait(0.2);
    EXPECT_FALSE(Seen(isa.cid));
    const FieldBot bo(server, {.name = "Bo"});
    Wait(0.2);
    TakePortal(1);
    EXPECT_TRUE(Seen(isa.cid));
    EXPECT_FALSE(Seen(bo.cid));
    EXPECT_EQ(isa.Await(Protocol::RESULT_ENTER_FIELDMAP)->GetGSObject("1")->GetGSObject("a")->GetString("n"), "Arin");

    ExpectError("Recieved previous exit packet");
    Push(Protocol::RESULT_EXIT_FIELDMAP, Keys({{"1", isa.cid}, {"2", Hub().channelInfo.roomID + 1}}));
    EXPECT_TRUE(Seen(isa.cid));
}

TEST_F(OtherPlayersTest, OtherPlayersChangesDontAffectTheOwnCharacter) {
    Join();
    const FieldBot isa(server, Isa);
    UntilBuilt(isa.cid);
    const int face = Own().Face(), weapon = Own().PrimaryWeapon(), hers = DataOf(isa.cid)->PrimaryWeapon();
    for (const int cid : {isa.cid, Own().CID, 4242}) {
        Push(Protocol::RESULT_CHANGE_NAME, Keys({{"1", cid}, {"2", std::string("Isabel")}}));
        Push(Protocol::REQUEST_CONFIRM_HAIR_FACE, Keys({{"1", cid}, {"2", uint8_t{4}}, {"3", uint8_t{2}}}));
        Push(Protocol::REQUEST_CONFIRM_HAIR_FACE, Keys({{"1", cid}, {"2", uint8_t{5}}, {"3", uint8_t{1}}}));
        Push(Protocol::REQUEST_CONFIRM_HAIR_FACE, Keys({{"1", cid}, {"2", uint8_t{2}}, {"3", uint8_t{3}}}));
        Push(Protocol::RESULT_UNEQUIP_ITEM, Keys({{"1", cid}, {"2", hers}, {"3", 0}, {"h", 999}}));
    }
    Push(Protocol::RESULT_OTHER_CHANGE_TITLE, Keys({{"1", isa.cid}, {"2", int16_t{1}}}));
    const auto data = DataOf(isa.cid);
    EXPECT_EQ(std::tuple(data->Name(), data->Face(), data->Hair(), data->CallNameID()), std::tuple("Isabel", 4, 5, 1));
    EXPECT_EQ(data->PrimaryWeapon(), 0);
    EXPECT_EQ(Seen(isa.cid)->playerHealth->MaxHP(), 999);
    EXPECT_EQ(std::tuple(Own().Name(), Own().Face(), Own().PrimaryWeapon()), std::tuple("Arin", face, weapon));

    Push(Protocol::RESULT_FIELDMAP_USER_LEVELUP, LevelUp(isa.cid));
    Hub().ProcessCharLevelUpPacket(LevelUp(Own().CID), 0, 0, true, false);
    Hub().ProcessCharLevelUpPacket(Keys({}), 12, Own().CID, false, true);
    EXPECT_EQ(std::tuple(data->Level(), Own().Level(), Own().EXP()), std::tuple(6, 1, 12));
    Push(Protocol::RESULT_FIELDMAP_USER_LEVELUP, LevelUp(Own().CID));
    EXPECT_EQ(std::tuple(Own().Level(), Own().EXP()), std::tuple(6, 700));

    Push(Protocol::REQUEST_MOVE_FIELD_PORTAL, Keys({{"1", 900.f}, {"2", 784.f}, {"3", 101}, {"4", isa.cid}}));
    EXPECT_NEAR(PixelOf(*Seen(isa.cid)).x, 900, 1);
}

TEST_F(OtherPlayersTest, HealthBarShowsOtherPlayersHealing) {
    Join();
    FieldBot isa(server, Isa);
    UntilBuilt(isa.cid);
    const PlayerHealth& shown = *Seen(isa.cid)->playerHealth;
    const std::pair<const char*, std::function<void(::User&)>> ways[] = {
        {"a potion", [&](::User&) { isa.Send(Protocol::REQUEST_CONSUME_HP_ITEM, Keys({{"1", uint8_t{1}}})); }},
        {"a healer", [&](::User&) { isa.Send(Protocol::REQUEST_HEAL_TOWN, Keys({{"1", 0}})); }},
        {"a new level", [](::User& user) { GainExp(user, 10'000, *Keys({})); }},
        {"revival", [](::User& user) { ReviveOnTheSpot(user); }},
    };
    for (const auto& [name, heal] : ways) {
        SCOPED_TRACE(name);
        int hp = 0, maxHp = 0;
        server.Do([&](World& world) { PlayedBy(*WhoPlays(world, isa.cid)).hp = 10; });
        Seen(isa.cid)->playerHealth->SetHP(10);
        server.Do([&](World& world) { heal(*WhoPlays(world, isa.cid)); });
        isa.Settle();
        Wait(0.5);
        server.Do([&](World& world) {
            const OwnedCharacter& healed = PlayedBy(*WhoPlays(world, isa.cid));
            hp = healed.hp;
            maxHp = healed.MaxHp();
        });
        EXPECT_GT(hp, 10);
        EXPECT_EQ(std::pair(shown.HP(), shown.MaxHP()), std::pair(hp, maxHp));
    }
}

TEST_F(OtherPlayersTest, LevelUpWhileDeadAppliesAfterRevival) {
    Join();
    FieldBot isa(server, Isa);
    UntilBuilt(isa.cid);
    PlayerHealth& shown = *Seen(isa.cid)->playerHealth;
    shown.StartPlayDeath();
    int maxHp = 0;
    server.Do([&](World& world) {
        ::User& fallen = *WhoPlays(world, isa.cid);
        PlayedBy(fallen).hp = 0;
        GainExp(fallen, 10'000, *Keys({}));
        maxHp = PlayedBy(fallen).MaxHp();
    });
    Wait(0.5);
    EXPECT_EQ(std::pair(shown.HP(), shown.MaxHP()), std::pair(0, maxHp));
}

TEST_F(OtherPlayersTest, NameIsShownWithoutMarkup) {
    Join();
    const FieldBot isa(server, {.name = "[b]Isa"});
    Wait(0.2);
    Push(Protocol::RESULT_REVIVAL_PLAYER,
         Keys({{"1", isa.cid}, {"2", std::make_shared<GSArray>()}, {"3", uint8_t{0}}}));
    WaitFor("[b]Isa has revived the party.");
}

TEST_F(OtherPlayersTest, VeryLongNameIsCut) {
    Join();
    const FieldBot isa(server, {.name = std::string(30'000, 'W')});
    Wait(0.2);
    EXPECT_EQ(DataOf(isa.cid)->Name().size(), 40u);
}

TEST_F(OtherPlayersTest, ServerRejectsMovesInAnotherPlayersName) {
    FieldBot isa(server, Isa), bo(server, {.name = "Bo"});
    const auto forged = std::make_shared<ByteArray>();
    forged->WriteInt(bo.cid);
    MovementPacket().AppendToByteArray(*forged);
    isa.Send(Protocol::REQUEST_FIELD_MOVE_USER, Keys({{"1", forged}}));
    isa.Walk(LEFT);
    EXPECT_EQ(bo.Await(Protocol::REQUEST_FIELD_MOVE_USER)->GetByteArray("1")->ReadInt(), isa.cid);
}
