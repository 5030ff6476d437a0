#include "engine/draw/Material.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/combat/buffs/BuffEffect.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/monster/body/MonsterBuff.h"
#include "game/monster/body/MonsterEffect.h"
#include "game/monster/display/FieldMonsterUI.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/game/monster/MonsterTest.h"
#include "tests/support/Pad.h"
#include "user/character/BuffTimeData.h"

using testing::AllOf, testing::ElementsAre, testing::Gt, testing::IsEmpty, testing::Lt;

class MonsterFightTest : public MonsterTest {
protected:
    static float Brightness(int key) { return Monster(key).monsterHealth->matList.at(0)->GetColor("_Color").r; }
    static bool IsShown(int key) { return Monster(key).prefabDatas.modelRoot->ActiveSelf(); }
    static void LeaveOnly(int key) {
        for (const auto& each : Spawner().GetMonsterAIList())
            if (each->monsterKey() != key) Spawner().ClearMonster(each);
    }
    static std::shared_ptr<BuffTimeData> Stun(int milliseconds) {
        return std::make_shared<BuffTimeData>(BuffDataManager::Instance()->GetBuffDatas(12005), milliseconds);
    }
};

TEST_F(MonsterFightTest, AggressiveMonsterApproachesAttacksAndGivesUp) {
    const auto& targets = Watch(Protocol::REQUEST_BROADCAST_NORMAL_TARGET);
    const auto& casts = Watch(Protocol::REQUEST_CAST_MONSTER_SKILL);
    const auto& blows = Watch(Protocol::REQUEST_ATTACK_FIELD_PLAYER);
    const auto& givenUp = Watch(Protocol::REQUEST_BROADCAST_AI_GIVEUP);
    Join({.level = 14, .map = woods}); // just low enough for the ember slime to attack the hero
    LeaveOnly(emberSlime);
    StandAt(50.7f);
    ASSERT_TRUE(Reaches(emberSlime, CHASE, 8));
    ASSERT_EQ(targets.size(), 1u);
    EXPECT_EQ(targets[0]->GetInt("1"), emberSlime);
    EXPECT_EQ(targets[0]->GetInt("2"), woods);

    ASSERT_TRUE(Reaches(emberSlime, CASTING, 10));
    Wait(0.25);
    const auto bar = Monster(emberSlime).charUIManager->monsterFieldUI->bossCasting;
    EXPECT_TRUE(bar->Object().ActiveInScene());
    EXPECT_THAT(bar->Value(), AllOf(Gt(0.2f), Lt(0.4f)));
    Picture("monsters_casting");
    ASSERT_TRUE(Reaches(emberSlime, ATTACK, 1));
    EXPECT_FALSE(bar->Object().ActiveInScene());
    Wait(5);
    ASSERT_EQ(casts.size(), 1u);
    EXPECT_EQ(casts[0]->GetInt("2"), 5101);
    std::set<int> attacks;
    for (const auto& blow : blows) {
        attacks.insert(blow->GetInt("2"));
        EXPECT_EQ(blow->GetInt("1"), emberSlime);
        EXPECT_EQ(blow->GetInt("6"), Own().CID);
        EXPECT_THAT(blow->GetByteArray("4")->Bytes, IsEmpty());
    }
    EXPECT_THAT(attacks, ElementsAre(0, 5101));

    Hit(emberSlime, Own().CID, 5);
    StandAt(2);
    ASSERT_TRUE(Reaches(emberSlime, GIVE_UP, 3)); // the hero is far away, on another platform
    Wait(0.4);
    EXPECT_EQ(givenUp.size(), 1u);
    EXPECT_EQ(Monster(emberSlime).monsterHealth->HP(), 90);
    EXPECT_FALSE(Monster(emberSlime).monsterHealth->CanHit());
    EXPECT_LT(Brightness(emberSlime), 0.7f);
    EXPECT_TRUE(Reaches(emberSlime, PATROL, 2));
    EXPECT_TRUE(Spawner().playerAggroList.empty());
}

TEST_F(MonsterFightTest, PlayerWhoRunsAwayIsntHitAtTheOldPosition) {
    Join({.level = 10, .map = meadow, .x = 500, .y = 784});
    LeaveOnly(bee);
    int hp = 0;
    const auto look = [&](::User& user) { hp = PlayedBy(user).hp; };
    OnServer([](::User& user) {
        Monsters& monsters = Monsters::Of(Room::Of(user));
        monsters.Engage(*monsters.Living(bee), PlayedBy(user).cid, PlayedBy(user).x);
    });
    Press(PadPlace());
    Move(PadPlace() + Vector2{40, 0});
    Wait(1.5);
    OnServer(look);
    const int before = hp;
    Wait(4);
    Lift();
    OnServer(look);
    EXPECT_EQ(hp, before);
}

TEST_F(MonsterFightTest, MuchStrongerPlayerIsIgnoredUntilAttacking) {
    Join({.level = 40, .map = woods});
    StandAt(50.7f);
    Wait(6);
    EXPECT_TRUE(Spawner().playerAggroList.empty());
    Hit(emberSlime, Own().CID, 1);
    EXPECT_EQ(StateOf(emberSlime), CHASE);
    Wait(0.2);
    EXPECT_GT(Brightness(emberSlime), 1);
    Wait(0.2);
    EXPECT_EQ(Brightness(emberSlime), 1);
}

TEST_F(MonsterFightTest, ChasingMonsterStopsBeforeItsTarget) {
    Join({.level = 30, .map = meadow});
    Wait(4);
    Monster(slime).monsterMovement->SetToPosition(12, ground);
    StandAt(9);
    Hit(slime, Own().CID, 1);
    ASSERT_TRUE(Reaches(slime, ATTACK, 5));
    EXPECT_GT(XOf(slime), 9.6f);
    const float depth = Monster(slime).charUIManager->monsterFieldUI->monsterAttribute->Object().Position().z;
    EXPECT_THAT(depth, AllOf(Lt(monsterDepth), Gt(Me().Object().Position().z)));
}

TEST_F(MonsterFightTest, SpawnTypeDecidesBehaviourAndRemoval) {
    using enum SpawnType;
    using enum eAiGradeType;
    const struct {
        SpawnType origin;
        int kind;
        eAiGradeType grade;
        bool turnsOnUs, counts, stays;
    } cases[] = {
        {FIELD, 5001, NORMAL, true, true, true},
        {AI_FIELD_SPAWN, 5001, NORMAL, false, true, true},
        {AI_PVP_SPAWN, 5001, NORMAL, false, true, false},
        // the boss has a ranking of its attackers, and the player isn't in it
        {AI_RARE_BOSS, 5003, BOSS, false, false, false},
        {DUNGEON, 5001, NORMAL, false, true, false},
        {DUNGEON, 5003, EPIC_BOSS, false, true, false},
        {LOCAL, 5001, NORMAL, true, true, false},
        {LOCAL, 5003, BOSS, true, true, false},
        {TUTORIAL, 5003, EPIC_BOSS, true, false, false}, // outside the prologue
    };
    Join({.level = 30, .map = meadow});
    Spawner().ClearMonsters();
    for (int key = 70; const auto& each : cases) {
        SCOPED_TRACE(++key);
        Spawner().StartSpawn(10, ground, 1, each.kind, key, {50, 50, 0.1f, 1, 0, 0}, each.origin);
        EXPECT_EQ(Monster(key).aiGradeType, each.grade);
        Hit(key, Own().CID, 1);
        EXPECT_EQ(StateOf(key) == CHASE, each.turnsOnUs);

        const int kills = Spawner().GetMonsterKillCount(each.kind);
        Kill(key);
        EXPECT_EQ(Spawner().GetMonsterKillCount(each.kind) - kills, each.counts);
        ASSERT_TRUE(Within(15, [&] { return !Spawner().GetMonsterAI(key) || StateOf(key) == RESPAWNING; }));
        EXPECT_EQ(Spawner().GetMonsterAI(key) != nullptr, each.stays);
    }
}

TEST_F(MonsterFightTest, DungeonBossStandsStillDuringItsEntrance) {
    Join({.level = 30, .map = meadow, .x = 800});
    Spawner().StartSpawn(10, ground, 1, 5003, 77, {900, 900, 1, 1.5f, 0, 0}, SpawnType::LOCAL);
    Monster(77).monsterEffect->PlaySpawnCameraEffect();
    const float x = XOf(77);
    Wait(2);
    EXPECT_EQ(XOf(77), x);
    EXPECT_EQ(StateOf(77), WAIT_TIME);
    EXPECT_TRUE(Within(15, [] { return StateOf(77) != WAIT_TIME; })); // the boss moves around, or has noticed the hero
}

TEST_F(MonsterFightTest, AtMostNineMonstersAttackOnSight) {
    Join({.level = 14, .map = woods});
    LeaveOnly(emberSlime);
    Spawner().playerAggroList.resize(9);
    StandAt(50.7f);
    const auto attacks = [] { return Monster(emberSlime).aggro.isExist(); };
    EXPECT_FALSE(Within(6, attacks));
    Spawner().playerAggroList.resize(8);
    EXPECT_TRUE(Within(1, attacks));
}

TEST_F(MonsterFightTest, ReturningPlayerIsIgnoredUntilMoving) {
    Join({.level = 14, .map = woods, .x = 5070, .y = 800});
    for (const bool sleeps : {false, true}) {
        if (sleeps) {
            StandAt(50.7f);
            Sleep(24);
            PlayOn();
        } else {
            LoseConnection();
            UntilPlaying(woods);
        }
        LeaveOnly(emberSlime);
        const auto attacks = [] { return Monster(emberSlime).aggro.isExist(); };
        EXPECT_FALSE(Within(12, attacks)) << sleeps;
        StandAt(49.5f); // steering can't be used, as a window may be open
        EXPECT_TRUE(Within(8, attacks)) << sleeps;
    }
}

TEST_F(MonsterFightTest, FinishedCastDoesntHideTheNextCastBar) {
    Join({.level = 30, .map = meadow});
    FieldMonsterUI& plate = *Monster(slime).charUIManager->monsterFieldUI;
    plate.StartCasting(0.2f);
    Wait(0.5);
    plate.StopCasting();
    plate.StartCasting(4);
    Wait(3);
    EXPECT_TRUE(plate.bossCasting->Object().ActiveInScene());
    EXPECT_NEAR(plate.bossCasting->Value(), 0.75f, 0.03f);
}

TEST_F(MonsterFightTest, AnotherPlayersMonsterIsLockedAndFollowsOnlyTheirClient) {
    const auto& blows = Watch(Protocol::REQUEST_ATTACK_FIELD_PLAYER);
    Join({.level = 30, .map = woods});
    FieldBot isa(server, {.name = "Isa", .map = woods, .x = 5070, .y = 800});
    Wait(4);
    // The monster has no target for this skill.
    Push(Protocol::REQUEST_CAST_MONSTER_SKILL, Ints({{"1", emberSlime}, {"2", 5101}}));
    Wait(0.1);
    EXPECT_EQ(StateOf(emberSlime), PATROL);

    Push(Protocol::REQUEST_BROADCAST_NORMAL_TARGET, Ints({{"1", emberSlime}, {"2", isa.cid}}));
    Wait(10);
    EXPECT_EQ(StateOf(emberSlime), CHASE);
    EXPECT_NEAR(XOf(emberSlime), 50.7f, 1.11f);
    EXPECT_TRUE(Spawner().IsLockedMonster(emberSlime));
    EXPECT_FALSE(Monster(emberSlime).monsterHealth->CanHit());
    EXPECT_LT(Brightness(emberSlime), 0.7f);

    Push(Protocol::REQUEST_CAST_MONSTER_SKILL, Ints({{"1", emberSlime}, {"2", 5101}, {"8", isa.cid}}));
    ASSERT_TRUE(Reaches(emberSlime, CASTING, 0.1));
    EXPECT_EQ(Monster(emberSlime).curSkillNum, 1);
    EXPECT_TRUE(Reaches(emberSlime, CHASE, 1));
    Monster(emberSlime).SetNewAggro(ATTACK, isa.cid, 0);
    Wait(1);
    EXPECT_THAT(blows, IsEmpty());

    Push(Protocol::REQUEST_BROADCAST_AI_GIVEUP, Ints({{"1", emberSlime}}));
    EXPECT_TRUE(Reaches(emberSlime, GIVE_UP, 0.1));

    // When a monster's target leaves, the monster gets a new one.
    GSArray handOver;
    handOver.AddByteArray(Packed(uint8_t{0x61}, emberSlime + 1, Own().CID));
    handOver.AddByteArray(Packed(uint8_t{0x71}, emberSlime + 2, Own().CID));
    Spawner().SetMonsterAggro(handOver);
    EXPECT_EQ(StateOf(emberSlime + 1), PATROL);
    EXPECT_EQ(StateOf(emberSlime + 2), CHASE);
}

TEST_F(MonsterFightTest, DiesOnceAndRespawnsWithFullHealth) {
    Join({.level = 30, .map = meadow});
    FieldBot isa(server, {.name = "Isa", .map = meadow});
    Wait(4);
    Spawner().AddMonsterBuff(Stun(60000), slime);
    Kill(slime);
    Hit(slime + 1, isa.cid, 40, eDamageCondition::Dead);
    EXPECT_EQ(Spawner().GetMonsterKillCount(5001), 1); // counts only the player's own kills

    // Messages that arrive too late.
    Kill(slime);
    Push(Protocol::REQUEST_BROADCAST_NORMAL_TARGET, Ints({{"1", slime}, {"2", Own().CID}}));
    Wait(0.1);
    EXPECT_EQ(StateOf(slime), DEAD);
    ASSERT_TRUE(Reaches(slime, RESPAWNING, 2));
    Kill(slime);
    Wait(9.5);
    EXPECT_EQ(StateOf(slime), RESPAWNING);
    EXPECT_FALSE(IsShown(slime));
    EXPECT_EQ(Spawner().GetMonsterKillCount(5001), 1);

    ASSERT_TRUE(Reaches(slime, PATROL, 4));
    const MonsterAI& back = Monster(slime);
    EXPECT_TRUE(IsShown(slime) && back.monsterHealth->CanHit() && back.CharacterState().CanMove());
    EXPECT_EQ(back.monsterHealth->HP(), 40);
    EXPECT_EQ(back.monsterHealth->OnHPChange.Count(), 1u);
    Hit(slime, Own().CID, 10);
    EXPECT_EQ(back.charUIManager->monsterFieldUI->hpBar->Value(), 0.75f);
}

TEST_F(MonsterFightTest, StunLastsUntilTheLatestOneEnds) {
    const auto& blows = Watch(Protocol::REQUEST_ATTACK_FIELD_PLAYER);
    Join({.level = 30, .map = meadow});
    Wait(4);
    Spawner().AddMonsterBuff(Stun(60000), slime);
    Spawner().AddMonsterBuff(Stun(3000), slime);
    Wait(0.1);
    const float x = XOf(slime);
    StandAt(x > 8 ? x - 1 : x + 1);
    Hit(slime, Own().CID, 1);
    Wait(2.7);
    EXPECT_EQ(XOf(slime), x);
    EXPECT_THAT(blows, IsEmpty());
    EXPECT_TRUE(Reaches(slime, ATTACK, 2));
}

TEST_F(MonsterFightTest, TauntShowsItsEffectAndLeavesNoBuff) {
    constexpr int battleCry = 11003;
    Join({.level = 30, .map = meadow});
    Wait(4);
    // The sample world has no skill that taunts.
    auto& skill = const_cast<SkillData&>(*SkillDataManager::Instance()->GetData_SkillData(battleCry));
    auto& motion = const_cast<GlobalMobData&>(*GlobalMobDataManager::Instance()->GetMobDataByNo(skill.resource));
    const auto kept = std::pair(std::exchange(skill.aggro, -1), std::exchange(motion.ImageResource, "12005"));
    Monster(slime).OnHit({.id = Own().CID, .skillID = battleCry, .faction = Faction::Player},
                         {slime, 1, Faction::Monster, eDamageCondition::None});
    std::tie(skill.aggro, motion.ImageResource) = kept;

    const auto effects = [] { return Monster(slime).Object().GetAllInChildren<BuffEffect>().size(); };
    Wait(1.3);
    EXPECT_EQ(effects(), 1u);
    EXPECT_THAT(Monster(slime).monsterBuff->BuffList(), IsEmpty());
    Wait(0.4);
    EXPECT_EQ(effects(), 0u);
}

TEST_F(MonsterFightTest, SkillsFollowTheirTableRowsEvenUnusualOnes) {
    Join({.level = 30, .map = meadow});
    Wait(4);
    MonsterAI& monster = Monster(slime);
    MonsterSkillGameData dash(7);
    dash.canUse = dash.isSkill = true;
    dash.attackType = eMonsterAttackType::DASH_ATTACK;
    dash.hpRate = 0.5f;
    dash.coolTime = 1;
    dash.attackStateTime = 0.2f; // the cast takes no time
    dash.atkRectLeft = -50;
    dash.atkRectRight = 400;
    dash.atkRectTop = 80;
    monster.atkDatas[1] = {monster, dash};
    monster.monsterMovement->SetToPosition(12, ground);
    StandAt(9);
    Hit(slime, Own().CID, 19);
    EXPECT_FALSE(Reaches(slime, ATTACK, 1.2)); // the slime uses this attack only with half its HP or less

    Hit(slime, Own().CID, 1);
    const float x = XOf(slime);
    ASSERT_TRUE(Reaches(slime, ATTACK, 0.5));
    Wait(0.25); // a new attack may follow immediately
    EXPECT_NEAR(x - XOf(slime), 8 * 0.9f * 0.2f, 0.5f);
    monster.InitAtkDatas();
}

TEST_F(MonsterFightTest, ServerControlsABeeWhileItFights) {
    Join({.level = 13, .map = meadow});
    LeaveOnly(bee);
    StandAt(15.8f);
    ASSERT_TRUE(Reaches(bee, ATTACK, 12));
    EXPECT_TRUE(Monster(bee).IsServerControlled());
    EXPECT_NEAR(XOf(bee), 15.8f, 2.5f);
    Picture("monsters_bee");

    StandAt(2);
    ASSERT_TRUE(Reaches(bee, GIVE_UP, 8));
    EXPECT_TRUE(Reaches(bee, PATROL, 2.2));
    EXPECT_FALSE(Monster(bee).IsServerControlled());
}
