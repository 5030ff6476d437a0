#include <random>

#include "engine/Rects.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/display/RaidBossUI.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/sound/AudioObject.h"
#include "ground/ui/sound/SoundManager.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/game/monster/MonsterTest.h"
#include "tests/support/ground/LoggedErrors.h"

using testing::IsEmpty, testing::Pair;

class ServerMonstersTest : public MonsterTest {
protected:
    static constexpr int king = 77; // unknown to the sample server

    static std::shared_ptr<GSObject> Holding(const char* key, GSDataWrapper entry) {
        const auto message = std::make_shared<GSObject>();
        message->PutGSArray(key, std::make_shared<GSArray>(std::vector{entry}));
        return message;
    }
    static std::shared_ptr<GSObject> Record(uint8_t code, auto... body) {
        const auto data = std::make_shared<GSObject>();
        data->PutByteArray("1", Packed(code, king, body...));
        return Holding("1", data);
    }
    void Tell(const std::shared_ptr<GSObject>& data) {
        Push(Protocol::RESULT_MONSTER_SENDDATA, data);
        Wait(0.05);
    }
    void SpawnKing() { Tell(Record(1, 1000, -790, 2000, 5003, 1, 0, 0, 500, 0)); }

    static RaidBossUI& Raid() { return *BattleFieldUI::Instance()->raidBossUI; }
};

TEST_F(ServerMonstersTest, MonsterSpawnedWhileThePlayerLeavesStaysOnTheOldMap) {
    constexpr int toTown = 5;
    Join({.level = 30, .map = meadow});
    OnServer([](::User& user) { user.Lag(); });
    MAPEVENT portal{};
    portal.No = toTown;
    Hub().Request_Move_FieldMap(portal);
    SpawnKing();
    OnServer([](::User& user) { user.CatchUp(); });
    UntilPlaying(101);
    Wait(0.5);
    EXPECT_FALSE(Spawner().GetMonsterAI(king));
}

TEST_F(ServerMonstersTest, MonsterFollowsTheServersRecords) {
    Join({.level = 30, .map = meadow});
    SpawnKing();
    MonsterAI& monster = Monster(king);
    EXPECT_EQ(monster.monsterDatas.monsterAIType(), MonsterAIType::FIELD_SPAWN_BOSS);
    EXPECT_EQ(monster.monsterHealth->MaxHP(), 500);
    EXPECT_FLOAT_EQ(monster.prefabDatas.modelGO->LocalScale().x, 1.5f);
    EXPECT_FALSE(monster.prefabDatas.modelRoot->ActiveSelf());
    Wait(3);
    EXPECT_TRUE(monster.prefabDatas.modelRoot->ActiveSelf());
    EXPECT_FALSE(monster.monsterHealth->CanHit()); // until the next record about the monster arrives

    Tell(Record(12, 1000, -790, 2000, 880, -2000)); // walks to a position below the ground
    Wait(2);
    EXPECT_NEAR(XOf(king), 8.8f, 0.1f);
    EXPECT_NEAR(monster.Object().Position().y, ground, 0.02f);
    Tell(Record(23, 880, -790, 1000, uint8_t{0}));
    Hit(king, Own().CID, 100);
    EXPECT_EQ(StateOf(king), PATROL); // only the server chooses the king's target

    Tell(Record(36, 800, -790, 500, uint8_t{0}, Own().CID));
    EXPECT_EQ(StateOf(king), CHASE);
    EXPECT_TRUE(monster.aggro.isPlayerMine());
    Tell(Record(64, 800, -790, 1000, uint8_t{1}, int16_t{5102}, 220, 100, -220, 0));
    EXPECT_EQ(StateOf(king), CASTING);
    // the attack is mirrored, as the monster faces left
    EXPECT_EQ(monster.curAtkData().curAtkDir, HORIZONTALINPUT::LEFT);
    EXPECT_NEAR(monster.curAtkData().curAtkArea.x, 10.2f, 0.001f);
    Wait(2);
    EXPECT_EQ(StateOf(king), CASTING); // waits for the next record

    ExpectError("the server's monster data");
    Tell(Record(45, 800, -790, 1000, uint8_t{1})); // an incomplete record
    EXPECT_EQ(StateOf(king), CASTING);
    Tell(Record(45, 800, -790, 1000, uint8_t{1}, int16_t{9999}));
    EXPECT_THAT(std::pair(StateOf(king), monster.curSkillNum), Pair(ATTACK, 0));

    Tell(Holding("2", Packed(uint8_t{'Q'}, king, 123, 7)));
    EXPECT_EQ(monster.monsterHealth->HP(), 123);
    Tell(Record(58, 800, -790, 1000)); // "dead" only means that the monster gives up
    EXPECT_THAT(std::pair(StateOf(king), monster.monsterHealth->HP()), Pair(GIVE_UP, 500));

    // The king respawns before his death has been shown.
    Kill(king);
    SpawnKing();
    Tell(Record(13, 800, -790, 1000, uint8_t{0}));
    Wait(3);
    EXPECT_TRUE(monster.monsterHealth->CanHit() && monster.prefabDatas.modelRoot->ActiveSelf());
    Kill(king);
    Wait(20);
    EXPECT_EQ(StateOf(king), RESPAWNING);
}

TEST_F(ServerMonstersTest, TargetedSkillHitsWhereTheServerSays) {
    Join({.level = 30, .map = meadow});
    SpawnKing();
    MonsterAI& monster = Monster(king);
    MonsterSkillGameData bolt(7);
    bolt.canUse = bolt.isSkill = true;
    bolt.attackType = eMonsterAttackType::TARGET_RANGE_ATTACK;
    monster.atkDatas[3] = {monster, bolt};
    for (const auto& [code, state, left] : {std::tuple{14, CASTING, 300}, {45, ATTACK, 400}}) {
        Tell(Record(uint8_t(code), 1000, -790, 1000, uint8_t{0}, int16_t{7}, Own().CID, left, -700, left + 200, -800));
        EXPECT_THAT(std::pair(StateOf(king), monster.curSkillNum), Pair(state, 3));
        EXPECT_TRUE(monster.aggro.isPlayerMine());
        EXPECT_NEAR(CenterOf(monster.curAtkData().curAtkArea).x, left / 100 + 1, 0.001);
        EXPECT_NEAR(CenterOf(monster.curAtkData().curAtkArea).y, -7.5, 0.001);
    }
    monster.InitAtkDatas();
}

TEST_F(ServerMonstersTest, FlyingMonsterDivesAtItsTargetAfterAChase) {
    Join({.level = 30, .map = meadow});
    StandAt(12);
    Tell(Record(1, 1500, -700, 100, 5002, 3, 0, 0, 70, 0));
    Tell(Record(16, 1500, -700, 200, uint8_t{0}, Own().CID));
    Wait(3);
    EXPECT_NEAR(XOf(king), 12, 0.15f);
}

TEST_F(ServerMonstersTest, RoomsMonsterListAppliesOnlyToItsMap) {
    Join({.level = 30, .map = meadow});
    FieldBot isa(server, {.name = "Isa", .map = meadow});
    Wait(0.5);
    GSArray list;
    list.AddGSObject(Ints({{"1", 1000}, {"2", 0}, {"3", 0}, {"4", 5000}}));
    list.AddGSObject(Ints({{"1", 1001}, {"2", isa.cid}, {"3", 12}}));
    list.AddGSObject(Ints({{"1", 1002}, {"2", Own().CID}, {"3", 40}}));
    for (const uint8_t kind : {1, 2, 3, 4}) {
        const auto spawned = Ints({{"1", 70 + kind}, {"2", 0}, {"3", 5}, {"5", 5001}, {"6", 9}, {"7", 200}, {"m", 1},
                                   {"x", 700}, {"y", -790}});
        spawned->PutByte("e", kind);
        list.AddGSObject(spawned);
    }
    Spawner().SetMonsterSyncData(list, eMonsterSyncDataType::Field);
    Spawner().PartyMonsterRelocation();

    EXPECT_EQ(Monster(1001).monsterHealth->HP(), 12);
    EXPECT_EQ(Monster(1001).aggro.cid(), isa.cid);
    EXPECT_FALSE(Monster(1002).aggro.isExist());
    EXPECT_EQ(Monster(71).aiGradeType, eAiGradeType::EPIC_BOSS);
    EXPECT_EQ(Monster(72).aiGradeType, eAiGradeType::BOSS);
    EXPECT_THAT(std::pair(Monster(73).monsterHealth->HP(), XOf(73)), Pair(5, 7));
    EXPECT_FALSE(Spawner().GetMonsterAI(74));
    Wait(4.8);
    EXPECT_EQ(StateOf(1000), RESPAWNING);
    EXPECT_TRUE(Reaches(1000, WAIT_TIME, 0.4));

    ByteArray positions = *Packed(73, int16_t{900}, int16_t{-800}, 74, int16_t{1}, int16_t{1}, uint8_t{9});
    Spawner().SetMonsterSyncData(positions, eMonsterSyncDataType::Dungeon);
    EXPECT_EQ(XOf(73), 9);

    Spawner().SetMonsterSyncData(list, eMonsterSyncDataType::Field);
    const auto room = std::make_shared<GSObject>();
    for (const auto& [key, value] : *isa.contents)
        if (key != "3" && key != "2") room->Put(key, value);
    ExpectError("Request, Response match error."); // this map wasn't requested
    Push(Protocol::RESULT_FIELDMAP_ALL_CHARINFO, room);
    Wait(0.1);
    UntilPlaying(meadow);
    EXPECT_FALSE(Spawner().GetMonsterAI(73));
}

TEST_F(ServerMonstersTest, KingOfTheWoodsUsesItsSlam) {
    Join({.level = 30, .map = woods});
    constexpr int key = 24000;
    ASSERT_TRUE(Within(5, [&] { return Spawner().GetMonsterAI(key) != nullptr; }));
    WaitUntilGone("Suggested level");
    OnServer([&](::User& user) { Monsters::Of(Room::Of(user)).all.at(key).hp = 400; });
    StandAt(61.6f);
    ASSERT_TRUE(Within(30, [&] { return StateOf(key) == CASTING && Monster(key).curSkillNum == 2; }));
    Wait(0.2);
    EXPECT_NEAR(CenterOf(Monster(key).curAtkData().curAtkArea).x, XOf(key), 0.3f)
        << "the attack's area is directly below the boss";
    Picture("monsters_boss");
    EXPECT_TRUE(Reaches(key, ATTACK, 1));
}

TEST_F(ServerMonstersTest, RaidRanksAttackersUntilTheServersFinalResult) {
    Join({.level = 30, .map = meadow});
    auto isa = std::make_unique<FieldBot>(server, Hero{.name = "[b]Isa", .map = meadow});
    StandAt(8);
    Spawner().StartSpawn(10, ground, 1, 5003, king, {900, 900, 1, 2, 12006, 0}, SpawnType::AI_RARE_BOSS);
    Raid().RaidStart(&Monster(king));
    Wait(2);
    Tap("Ranking");
    WaitFor("Nobody has struck it yet.");
    EXPECT_EQ(Read("slotRoot"), "");
    EXPECT_FLOAT_EQ(Monster(king).prefabDatas.modelGO->LocalScale().x, 2);
    Tell(Record(13, 1000, -790, 1000, uint8_t{0}));
    Hit(king, Own().CID, 30);
    Hit(king, isa->cid, 40);
    Hit(king, Own().CID, 25);
    Hit(king, 999, 1);
    Hit(slime, isa->cid, 30);
    WaitUntilGone("Suggested level");
    Wait(8); // until the alert has ended
    Tap("Ranking");
    Wait(0.5);
    EXPECT_EQ(Read("slotRoot"), "1 Arin 55 2 [b]Isa 40 3 Adventurer 1");
    Picture("monsters_raid");
    isa = nullptr;
    Wait(0.5);
    EXPECT_EQ(Read("slotRoot"), "1 Arin 55 2 Adventurer 1");

    GSArray ranking;
    for (const auto& [rank, cid, damage] : {std::tuple{1, 999, -1}, {2, Own().CID, 700}}) {
        const auto row = Ints({{"b", cid}, {"c", damage}});
        row->PutByte("a", static_cast<uint8_t>(rank));
        ranking.AddGSObject(row);
    }
    Raid().OnReceiveServerRankData(ranking);
    Kill(king);
    EXPECT_EQ(Spawner().GetMonsterKillCount(5003), 1);
    Wait(14.5);
    EXPECT_FALSE(Spawner().GetMonsterAI(king));
    EXPECT_EQ(Read("slotRoot"), "1 Arin 700 2 Adventurer ?");
    Wait(1);
    EXPECT_FALSE(Sees("Ranking"));
}

TEST_F(ServerMonstersTest, BossMusicEndsOnlyWithTheBoss) {
    Join({.level = 30, .map = meadow});
    Spawner().StartSpawn(10, ground, 1, 5003, king, {}, SpawnType::AI_EPIC_BOSS);
    Wait(2);
    Spawner().ClearMonster(&Monster(slime));
    Wait(3);
    EXPECT_TRUE(SoundManager::FindAudioObject("battle_theme"));
    Spawner().ClearMonster(&Monster(king));
    Wait(3);
    EXPECT_FALSE(SoundManager::FindAudioObject("battle_theme"));
}

TEST_F(ServerMonstersTest, InvalidRecordsLeaveTheFieldPlayable) {
    Join({.level = 30, .map = meadow});
    SpawnKing();
    LoggedErrors errors;
    const std::shared_ptr<ByteArray> sound[] = {
        Packed(uint8_t{1}, 78, 1000, -790, 2000, 5002, 3, 0, 0, 500, 0),
        Packed(uint8_t{12}, 78, 1000, -790, 2000, 880, -790),
        Packed(uint8_t{23}, bee, 1000, -790, 2000, uint8_t{1}, 880, -790),
        Packed(uint8_t{64}, king, 800, -790, 1000, uint8_t{1}, int16_t{5102}, 220, 100, -220, 0),
        Packed(uint8_t{36}, bee, 800, -790, 500, uint8_t{0}, Own().CID),
    };
    std::mt19937 random(14);
    for (int round = 0; round < 200; round++) {
        const auto bytes = std::make_shared<ByteArray>(*sound[round % 5]);
        for (int i = 0; i < 2; i++) bytes->Bytes[random() % bytes->Bytes.size()] = static_cast<uint8_t>(random());
        if (round % 7 == 0) bytes->Bytes.resize(random() % bytes->Bytes.size());
        const auto data = std::make_shared<GSObject>();
        data->PutByteArray("1", bytes);
        Tell(Holding("1", data));
    }
    Wait(1);
    errors.Take();
    Wait(3);
    EXPECT_THAT(errors.Take(), IsEmpty());
    Kill(slime);
    EXPECT_EQ(StateOf(slime), DEAD);
}
