#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/hits/AttackDamageManager.h"
#include "game/character/player/PlayerFever.h"
#include "ground/data/tables/skills/SkillData.h"
#include "tests/game/field/results/ResultsTest.h"
#include "user/badges/InducingObject.h"

class DamagePacketsTest : public ResultsTest {};

TEST_F(DamagePacketsTest, EachEntryTypeHasItsEffect) {
    Join({.map = 102});
    FieldBot isa(server, {.name = "Isa", .map = 102});
    Wait(0.5);
    const int full = Health().HP();

    Land({"12 00000065 2EE6 0000000000001388 00000000", // sleep; the hit in the same message must not end it
          "02 00000065 0000001E 0000", "01 000003E8 0000000C 0001", "01 00000BAD 00000005 0000",
          "12 00000065 2EE7 0000000000001388 00000028"}, Isa);
    Wait(0.1);
    EXPECT_EQ(Health().HP(), full - 30);
    EXPECT_EQ(Mob().monsterHealth->HP(), 28);
    EXPECT_EQ(Mob().aggro.cid(), Isa);
    EXPECT_EQ(BuffsOn(Health()), (std::vector{12006, 12007}));
    EXPECT_TRUE(Health().m_bHasShield);
    EXPECT_EQ(Numbers(), (Texts{"- 30", "12"}));

    ExpectError("the result of an attack");
    Land({"62 00000065", "02 0000", "42 00000065 00000064 0000000A", "21 000003E8 00000021 00000005",
          "43 00000065 00000001 00000001", "52 00000065 00000001 00000001", "81 00000065 00000009 00000000",
          "82 00000065 0000002A 00000000", "32 00 0078 0000 00000065", "71 000003E8 00000065"});
    EXPECT_FALSE(Health().m_bHasShield);
    EXPECT_EQ(Health().HP(), 100);
    EXPECT_EQ(Mob().monsterHealth->HP(), 33);
    EXPECT_EQ(Health().GetCurrentEnergy(), 42);
    EXPECT_EQ(Health().fv, 120);
    EXPECT_TRUE(Mob().aggro.isPlayerMine());

    Land({"32 01 01F4 0000 00000065", "01 000003E8 00000063 0000", "01 000003E9 00000001 0002",
          "02 00000066 00000001 0002"});
    EXPECT_TRUE(Me().playerFever->IsFeverMode());
    EXPECT_NE(Mob().AiStateType(), eAiStateType::DEAD) << "a monster dies only if the \"dead\" bit is set";
    EXPECT_EQ(Mob(Slime + 1).AiStateType(), eAiStateType::DEAD);
    EXPECT_TRUE(Seen(Isa)->CharacterState().isDying);
}

TEST_F(DamagePacketsTest, OwnResultWaitsForItsHitAndOnlyBasicHitsGiveFury) {
    Join({.map = 102});
    const Texts three{"01 000003E8 00000001 0000", "01 000003E9 00000001 0000", "02 00000BAD 00000001 0000",
                      "01 000003EA 00000000 0000"};
    AttackDamageManager& queue = *Me().playerAttack->attackDamageManager;
    Health().SetEnergy(0);
    queue.OnCheckHit(172, 1);
    Land(three, Mine);
    EXPECT_TRUE(Me().playerAttack->hitSuccessed);
    EXPECT_EQ(Mob().monsterHealth->HP(), 40);
    queue.OnDoHit(172, 1);
    EXPECT_EQ(Mob().monsterHealth->HP(), 39);
    EXPECT_EQ(Health().FP(), 3 * 3);

    Push(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Result(Mine, three, 11001, 3));
    EXPECT_EQ(Mob().monsterHealth->HP(), 38);
    EXPECT_EQ(Health().FP(), 3 * 3);
    Land({}, Mine);
    EXPECT_FALSE(Me().playerAttack->hitSuccessed);
}

/// When the server reports a monster's health, the number already includes hits that the client hasn't shown yet.
TEST_F(DamagePacketsTest, PendingHitIsSubtractedFromMonsterHealthOnce) {
    Join({.map = 102});
    auto& queue = *Me().playerAttack->attackDamageManager;
    for (const auto& [kind, hp] : {std::pair("51", 20), {"41", 30}}) {
        queue.OnCheckHit(172, 1);
        Push(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Result(Mine, {"01 000003E8 0000000A 0000"}));
        const auto told = List({kind + Format(" 000003E8 {0:X8} 00000005", hp)});
        Push(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"2", told}}));
        EXPECT_EQ(Mob().monsterHealth->HP(), hp);
        queue.OnDoHit(172, 1);
        EXPECT_EQ(Mob().monsterHealth->HP(), hp);
    }
}

/// A monster that gives up heals, but a pending deadly hit is applied first.
TEST_F(DamagePacketsTest, MonsterCantHealBeforeAPendingDeadlyHit) {
    Join({.map = 102});
    Me().playerAttack->attackDamageManager->OnCheckHit(172, 1);
    Push(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Result(Mine, {"01 000003E8 00000028 0002"}));
    EXPECT_EQ(Mob().monsterHealth->HP(), 40);
    Mob().monsterHealth->SetHP_Max();
    EXPECT_EQ(Mob().AiStateType(), eAiStateType::DEAD);
    EXPECT_EQ(Mob().monsterHealth->HP(), 0);
}

TEST_F(DamagePacketsTest, ResultCanContainAMonsterAndARanking) {
    Join({.map = 102});
    const Texts hit{"01 000003E8 00000001 0000"};
    const Message elsewhere = WithSpawn(Result(999, hit), 3, 90002), ranking = Result(999, {});
    elsewhere->PutInt("mmi", 777);
    const Message unknownKind = WithSpawn(Result(999, hit), 4, 90001), epic = WithSpawn(Result(999, hit), 1, 90003);
    for (const Message& result : {unknownKind, elsewhere, epic}) Push(Protocol::REQUEST_ATTACK_FIELD_MONSTER, result);
    EXPECT_EQ(Mob().monsterHealth->HP(), 37);
    EXPECT_FALSE(Fighters::Monster(90001) || Fighters::Monster(90002));
    EXPECT_EQ(Mob(90003).aiGradeType, eAiGradeType::EPIC_BOSS);
    EXPECT_EQ(Mob(90003).monsterHealth->MaxHP(), 777);
    EXPECT_NEAR(Mob(90003).Object().Position().x, 9, 0.01);

    for (const int cid : {Isa, Mine}) {
        ranking->PutGSArray("br", Records({Ranked(cid)}));
        Push(Protocol::REQUEST_ATTACK_FIELD_MONSTER, ranking);
        EXPECT_EQ(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL), cid == Mine);
    }
}

TEST_F(DamagePacketsTest, RefusalCancelsTheAttack) {
    Join({.job = 3, .level = 10});
    PlayerBaseAttack& attack = *Me().playerAttack;
    const auto refuse = [&](const ResultCode* code, const char* key, GSDataWrapper value, const char* logged) {
        Unanswered({Protocol::REQUEST_ATTACK_FIELD_MONSTER, Protocol::REQUEST_CAST_SKILL_ATTACK});
        attack.SetCooltime(3, 0);
        Wait(2); // the cooldown of a refused attack continues
        Health().SetEnergy(50);
        ASSERT_TRUE(attack.ClickJobSkill(0));
        ExpectError(logged);
        Push(Protocol::REQUEST_CAST_SKILL_ATTACK, Keys({{"0", code->Key}, {key, value}}));
        EXPECT_FALSE(attack.CurrentAttack());
    };
    refuse(ResultCode::NOT_MANA, "en", 77, "[ResultCode.NOT_MANA] Curr energy");
    EXPECT_EQ(Health().MP(), 77);
    refuse(ResultCode::LEFT_SKILL_COOL_TIME, "1", int64_t{55'000}, "[ResultCode.LEFT_SKILL_COOL_TIME] Curr cd");
    EXPECT_NEAR(attack.GetSkillCoolTimes()[3], 55'000, 50);
    EXPECT_EQ(Health().MP(), 50);
}

TEST_F(DamagePacketsTest, OtherPlayersAttacksAreShownAndCostUsNoGold) {
    Join({.gold = 500});
    FieldBot isa(server, {.name = "Isa", .x = 420});
    Wait(0.5);
    std::vector<std::pair<int, eAttackProtocolType>> shown;
    Seen(Isa)->playerAttack->OnPlayerAttackStart.Add(nullptr, [&](const auto& attack) {
        shown.emplace_back(attack->Skill().skill_id, attack->attackGroup->protocolType);
    });
    Land({}, Isa);
    Wait(1.5);
    Push(Protocol::REQUEST_CAST_SKILL_ATTACK,
         Keys({{"1", 11002}, {"2", 0}, {"3", Isa}, {"4", Hex("000001A4 FFFFFCE0 01")}, {"5", 3}}));
    Wait(2);
    isa.Send(Protocol::REQUEST_ELLY_SKILL, Keys({{"1", 11006}}));
    isa.Settle();
    Wait(1.5);
    using enum eAttackProtocolType;
    EXPECT_EQ(shown, (decltype(shown){{172, NORMAL}, {11002, JOBSKILL}, {11006, JOBSKILL}}));
    EXPECT_EQ(BuffsOn(*Seen(Isa)->playerHealth), std::vector{12001});
    EXPECT_EQ(Own().Gold(), 500);

    Push(Protocol::REQUEST_ELLY_SKILL, Keys({{"1", Mine}, {"2", 11006}, {"3", List({})}, {"4", 450}}));
    EXPECT_EQ(Own().Gold(), 450);
}
