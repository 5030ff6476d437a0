// Whatever the server sends, and whenever, the field must stay playable.
#include "game/hub/FieldPush.h"
#include "sample/server/Packed.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/game/field/results/ResultsTest.h"
#include "tests/support/ground/Mutated.h"
#include "user/records/DCharSimpleInfo.h"

class PushesTest : public ResultsTest {
protected:
    using Pushes = std::vector<std::pair<const Protocol*, Message>>;
    static constexpr int Meadow = 102, Bee = 3000;

    FieldBot& Another() { return isa ? *isa : isa.emplace(server, Hero{.name = "Isa", .map = Meadow, .x = 420}); }
    void Enter() {
        Join({.level = 30, .map = Meadow});
        Another();
        Wait(0.1);
    }

    static std::string Stun() { return "12 00000066 2EE5 0000000000000100 00000000"; }
    static Texts Entries() {
        return {"01 000003E8 00000001 0000", "02 00000066 00000001 0000", Stun(), "32 00 0078 0000 00000066",
                "11 000003E9 2EE6 0000000000000100 00000000", "42 00000066 00000064 0000000A", "62 00000066",
                "71 000003E8 00000066", "82 00000066 0000002A 00000000"};
    }
    static GSDataWrapper Progress() { return Records({Keys({{"1", uint8_t{0}}, {"2", uint8_t{1}}, {"5", 8001}})}); }
    int RoomId() const { return isa->contents->GetInt("1"); }
    Message Described() {
        Message described;
        server.Do([&](World& world) { described = Room::Described(*Room::OfMap(world, Meadow).Member(isa->cid)); });
        described->PutByteArray("b", Hex(Stun()));
        return described;
    }

    Pushes OfPlayers() {
        const int room = RoomId();
        const auto step = Hex("00000066 01 22 000001A4 FFFFFCE0");
        return {
            {Protocol::RESULT_EXIT_FIELDMAP, Keys({{"1", Isa}, {"2", room}, {"l", List({"71 000003E8 00000065"})}})},
            {Protocol::RESULT_ENTER_FIELDMAP, Keys({{"1", Described()}, {"2", room}})},
            {Protocol::REQUEST_FIELD_MOVE_USER, Keys({{"1", step}, {"t", 1.f}})},
            {Protocol::REQUEST_FIELDMAP_ALLSEND, Keys({{"1", step}, {"t", int64_t{1}}})},
            {Protocol::REQUEST_MOVE_FIELD_PORTAL, Keys({{"1", 900.f}, {"2", 784.f}, {"3", Meadow}, {"4", Isa}})},
            {Protocol::RESULT_FIELDMAP_USER_LEVELUP,
             Keys({{"lv2", Keys({{"1", Isa}, {"2", int16_t{6}}, {"3", 700}, {"4", 90}})}})},
            {Protocol::RESULT_CHANGE_NAME, Keys({{"1", Isa}, {"2", std::string("I")}})},
            {Protocol::RESULT_OTHER_CHANGE_TITLE, Keys({{"1", Isa}, {"2", int16_t{1}}})},
            {Protocol::RESULT_EQUIP_ITEM, Keys({{"1", Isa}, {"2", 1002}, {"3", 0}, {"4", uint8_t{1}}, {"h", 99}})},
            {Protocol::RESULT_UNEQUIP_ITEM, Keys({{"1", Isa}, {"2", 1002}, {"3", 0}, {"h", 99}})},
            {Protocol::REQUEST_CONFIRM_HAIR_FACE, Keys({{"1", Isa}, {"2", uint8_t{4}}, {"3", uint8_t{2}}})},
            {Protocol::RESULT_GET_MONSTER_BOOK_OTHER, Keys({{"3", Isa}, {"h", 99}})},
            {Protocol::REQUEST_SNS_MOTION, Keys({{"1", int16_t{1}}, {"c", Isa}})},
            {Protocol::REQUEST_DUO_SNS_MOTION, Keys({{"1", int16_t{10001}}, {"2", Mine}, {"3", Isa}})},
            {Protocol::RESULT_USER_DAILY_CALC, Keys({{"1", 0}, {"2", true}, {"e", true}, {"ea", true}})},
            {Protocol::RESULT_CHAR_DAILY_CALC, Keys({{"gq", int16_t{1}}})},
            {Protocol::RESULT_GUIDE_QUEST_INFO, Keys({{"c", Hex("00 13")}})},
        };
    }
    static Pushes OfFights() {
        const Message attack = WithSpawn(Result(Isa, Entries()), 2, 90001);
        attack->PutGSArray("br", Records({Ranked(Mine)}));
        const Message item = WireRecords::PackedItem({.serial = 7, .id = 4001});
        const Message death = Keys({{"0", 77}, {"e", 1}, {"g", 1}, {"1", uint8_t{2}}, {"5", item}});
        const auto stun = List({Stun()}), team = List({"45 00000066 00000032"});
        return {
            {Protocol::REQUEST_ATTACK_FIELD_MONSTER, attack},
            {Protocol::REQUEST_ATTACK_FIELD_MONSTER, Result(Mine, Entries())},
            {Protocol::REQUEST_CAST_SKILL_ATTACK, Keys({{"1", 11002}, {"3", Isa}, {"4", attack->Get("4")}, {"5", 3}})},
            {Protocol::REQUEST_START_CHARGE, Keys({{"1", Isa}})},
            {Protocol::REQUEST_STOP_CHARGE, Keys({{"1", Isa}, {"2", stun}})},
            {Protocol::REQUEST_ELLY_SKILL, Keys({{"1", Isa}, {"2", 11006}, {"3", List(Entries())}, {"4", 1}})},
            {Protocol::RESULT_AURA_SKILL, Keys({{"1", Isa}, {"2", 11005}, {"3", stun}, {"4", true}, {"5", 11005}})},
            {Protocol::MONSTER_DEATH_INFO,
             Keys({{"md", Records({death})}, {"q", Progress()}, {"gq", 1}, {"pq", uint8_t{1}}, {"hq", uint8_t{1}}})},
            {Protocol::REQUEST_USE_ITEM, Keys({{"t", uint8_t{38}}, {"1", Isa}, {"6", stun}})},
            {Protocol::REQUEST_USE_ITEM, Keys({{"t", uint8_t{33}}, {"1", Isa}, {"2", item}})},
            {Protocol::REQUEST_CONSUME_HP_ITEM, Keys({{"1", 4}, {"2", 9}, {"3", uint8_t{1}}, {"4", 99}, {"5", 9}})},
            {Protocol::RESULT_CONSUME_HP_ITEM, Keys({{"1", Isa}, {"4", 50}})},
            {Protocol::RESULT_REVIVAL_PLAYER, Keys({{"1", Isa}, {"2", 50}})},
            {Protocol::REQUEST_DUNGEON_REVIVAL_PLAYER, Keys({{"1", Isa}, {"2", team}, {"3", uint8_t{0}}})},
        };
    }
    static Pushes OfMonsters() {
        const auto state = [](GSDataWrapper record) {
            const Message data = Keys({{"0", 78}, {"3", Isa}, {"1", record}, {"2", List(Entries())}});
            return std::pair{Protocol::RESULT_MONSTER_SENDDATA, Keys({{"1", Records({data})}})};
        };
        const auto health = List({"41 000003E8 00000020 00000001", "42 00000066 00000020 00000001",
                                  "50 00000066 00000010 00000001", "51 00000BB8 00000010 00000001"});
        return {
            {Protocol::REQUEST_BROADCAST_NORMAL_TARGET, Keys({{"1", Slime}, {"2", Isa}})},
            {Protocol::REQUEST_CAST_MONSTER_SKILL, Keys({{"1", Bee}, {"2", 5101}, {"8", Isa}})},
            {Protocol::REQUEST_ATTACK_FIELD_PLAYER, Keys({{"1", Slime}, {"2", 0}, {"3", List(Entries())}})},
            {Protocol::REQUEST_BROADCAST_AI_GIVEUP, Keys({{"1", Slime}})},
            state(Packed(uint8_t{1}, 78, 1000, -790, 20, 5002, 3, 0, 0, 500, 0)),
            state(Packed(uint8_t{45}, 78, 1000, -790, 500, true, int16_t{5101})),
            {Protocol::RESULT_MONSTER_SENDDATA, Keys({{"2", health}})},
        };
    }
    Pushes OfRooms() {
        const Message hurt = Keys({{"1", Slime}, {"2", Isa}, {"3", 7}, {"b", Hex(Stun())}});
        const Message dead = Keys({{"1", Slime + 1}, {"2", 0}, {"3", 0}, {"4", 900}});
        const Message spawned = Keys({{"1", 78}, {"2", 0}, {"3", 9}, {"5", 5003}, {"6", 9}, {"7", 0}, {"e", uint8_t{3}},
                                      {"m", 1}, {"x", 900}, {"y", -790}});
        const Message event = Keys({{"1", int64_t{1}}, {"2", int64_t{2}}, {"3", int16_t{50}}});
        return {{Protocol::RESULT_FIELDMAP_ALL_CHARINFO,
                 Keys({{"1", RoomId()}, {"2", Records({Described()})},
                       {"3", Records({hurt, dead, spawned})}, {"4", 1}, {"5", int64_t{9}}, {"6", 7}, {"7", 1},
                       {"q", Progress()}, {"h", 5000}, {"eb", Keys({{"a", event}, {"b", 5000}})}})}};
    }
    /// All pushes except those that lead out of the field. A push without an example above contains only a player's id.
    Pushes All() {
        Pushes all;
        for (const Pushes& group : {OfPlayers(), OfFights(), OfMonsters(), OfRooms()})
            all.insert(all.end(), group.begin(), group.end());
        const std::set<const Protocol*> waysOff{
            Protocol::RESULT_DUNGEONMAP_ALL_CHARINFO, Protocol::RESULT_PVPMAP_ALL_CHARINFO,
            Protocol::RESULT_HOUSE_ALL_CHARINFO,      Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO,
            Protocol::MARRY_WEDDING_HALL_EXIT,        Protocol::RESULT_WEDDING_HALL_CHANGE_SERVER,
        };
        for (const FieldPush* push : FieldPush::All())
            if (!waysOff.contains(push->command) &&
                std::ranges::count(all, push->command, &Pushes::value_type::first) == 0)
                all.emplace_back(push->command, Keys({{"1", Isa}}));
        return all;
    }

    void Mutate(const Pushes& pushes, int rounds) {
        for (int round = 0; round < rounds; round++)
            for (const auto& [command, sound] : pushes) {
                Push(command, Mutated(*sound, random));
                if (command == Protocol::RESULT_ENTER_FIELDMAP) {
                    Wait(0.05);
                    Push(command, sound);
                }
                Step(0.03);
            }
    }

    /// There may be a confirmation popup for a duel, covered by the daily gifts.
    void ClosePopups() {
        for (int taps = 0; !Popups().empty(); taps++) {
            ASSERT_LT(taps, 200) << "a popup doesn't close";
            if (TryTap("OK") || TryTap("Refuse")) continue;
            Back();
        }
    }

    /// Checks that the player can travel, see another player, kill a monster and get the reward, without any errors.
    void ExpectPlayable() {
        UntilPlaying(Meadow);
        ClosePopups();
        Wait(1);
        LoggedErrors().Take(); // ignore errors about unreadable pushes
        EXPECT_EQ(Own().Name(), "Arin");
        TakePortal(5);
        TakePortal(1);
        EXPECT_FALSE(Masked());
        ASSERT_TRUE(Seen(isa->cid));
        EXPECT_NEAR(PixelOf(*Seen(isa->cid)).x, 420, 1);
        const int gold = Own().Gold();
        for (int i = 0; i < 10 && Own().Gold() == gold; i++) Provoke(Slime + 3);
        EXPECT_EQ(Mob(Slime + 3).AiStateType(), eAiStateType::DEAD);
        EXPECT_EQ(Own().Gold(), gold + 3);
    }

    std::optional<FieldBot> isa;
    std::mt19937 random{15};
};

TEST_F(PushesTest, MutatedPlayerPushesAreHarmless) {
    Enter();
    Mutate(OfPlayers(), 30);
    ExpectPlayable();
}
TEST_F(PushesTest, MutatedFightPushesAreHarmless) {
    Enter();
    Mutate(OfFights(), 30);
    ExpectPlayable();
}
TEST_F(PushesTest, MutatedMonsterPushesAreHarmless) {
    Enter();
    Mutate(OfMonsters(), 40);
    ExpectPlayable();
}

TEST_F(PushesTest, MutatedRooms) {
    Enter();
    const Pushes rooms = OfRooms();
    for (int round = 0; round < 20; round++) {
        Mutate(rooms, 1);
        UntilPlaying(Meadow);
        Wait(0.1);
    }
    ExpectPlayable();
}

TEST_F(PushesTest, MissingValuesLeaveDataUnchanged) {
    Enter();
    Push(Protocol::RESULT_GET_MONSTER_BOOK_OTHER, Keys({{"3", Isa}, {"h", 99}}));
    Push(Protocol::RESULT_CONSUME_HP_ITEM, Keys({{"1", Isa}, {"4", 50}}));
    for (const Protocol* command : {Protocol::RESULT_CONSUME_HP_ITEM, Protocol::RESULT_REVIVAL_PLAYER})
        Push(command, Keys({{"1", Isa}}));
    Push(Protocol::RESULT_GET_MONSTER_BOOK_OTHER, Keys({{"3", Isa}}));
    Wait(0.1);
    ASSERT_TRUE(Seen(Isa));
    EXPECT_EQ(Seen(Isa)->playerHealth->HP(), 50);
    EXPECT_EQ(Seen(Isa)->playerHealth->MaxHP(), 99);
}

TEST_F(PushesTest, RepeatedEmptyOrRefusedPushesAreHarmless) {
    Enter();
    for (const auto& [command, sound] : All()) {
        for (const Message& message : {sound, sound, Keys({}), Keys({{"0", ResultCode::NOT_EXISTS->Key}})}) {
            Push(command, message);
            UntilPlaying(Meadow);
        }
        Step(0.03);
    }
    ExpectPlayable();
}

TEST_F(PushesTest, PushesBeforeTheJoinOrDuringLoadingAreHarmless) {
    const DCharSimpleInfo chosen = MakeCharacter({.level = 30, .map = Meadow});
    Another();
    const Pushes all = All();
    for (const auto& [command, sound] : all) Push(command, sound);
    Step(0.03);
    ClosePopups();
    Hub().SendJoinGameMap(chosen);
    Settle();
    for (const auto& [command, sound] : all) Push(command, sound);
    ExpectPlayable();
}
