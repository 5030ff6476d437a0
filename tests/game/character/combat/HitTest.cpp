#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/player/PlayerForce.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/GameScene_Base.h"
#include "ground/data/tables/jobs/AttackEnchant.h"
#include "tests/game/character/combat/Sparring.h"

using testing::Each, testing::ElementsAre, testing::FieldsAre, testing::IsEmpty, testing::SizeIs;

class HitTest : public Sparring {
protected:
    HitTest() { Enter(); }
    static DamageProcessor& Rules() { return *GameScene_Base::Current()->damageProcessor; }
    void Strike() {
        Arms().RequestUseNormalAttack();
        Step(0.6);
    }
    void Use(const SkillData& skill, eAttackProtocolType type = JOBSKILL) {
        Equip(type, {});
        Equip(type, {nullptr, nullptr, &skill});
        Me().playerHealth->SetEnergy(100);
        Arms().ClickSkill(type == PETSKILL ? 2 : 5);
        Wait(1.3);
    }
    const Bytes here{0, 0, 0x03, 0xe8, 0xff, 0xff, 0xfc, 0xf0, 1}; // at x 1000 and y -784, facing right
};

TEST_F(HitTest, HitsAndCastsAreSentInTheRightFormat) {
    Me().playerMovement->SetToPosition(10.005f, 7.845f);
    Stand(2001, 1);
    Arms().RequestUseNormalAttack();
    Settle();
    const GSObject& hit = *hits->at(0);
    EXPECT_THAT(std::tuple(hit.GetByte("1"), hit.GetInt("2"), hit.GetByte("6")), FieldsAre(0, 112, 1));
    EXPECT_THAT(hit.GetIntArray("3"), ElementsAre(2001));
    EXPECT_EQ(hit.GetByteArray("4")->Bytes, here);
    EXPECT_THAT(hit.GetIntArray("7"), IsEmpty());
    EXPECT_FALSE(hit.ContainsKey("5"));

    Hub().SendCastSkillAttack(16001, 2, {1.239f, -2.5f, 0}, -1, {-1.239f, 2.5f});
    Hub().SendJobCastSkillAttack(11002, 1, {}, 1, {});
    Hub().SendChargeCastSkillAttack(11004, {}, 1, {});
    Settle();
    const GSObject &pet = *casts->at(0), &job = *casts->at(1), &charge = *casts->at(2);
    EXPECT_EQ(pet.GetByteArray("4")->Bytes, (Bytes{0, 0, 0, 123, 0xff, 0xff, 0xff, 0x06, 0}));
    EXPECT_EQ(pet.GetByteArray("5")->Bytes, (Bytes{0xff, 0xff, 0xff, 0x85, 0xff, 0xff, 0xff, 0x06}));
    EXPECT_THAT(std::tuple(pet.GetInt("2"), job.GetInt("2"), job.GetInt("6"), charge.GetInt("2"), charge.GetInt("1")),
                FieldsAre(2, 3, 1, 4, 11004));
    EXPECT_FALSE(pet.ContainsKey("1") || pet.ContainsKey("6") || job.ContainsKey("1") || job.ContainsKey("5"));
}

TEST_F(HitTest, DashSendsItsEndPositionOnce) {
    Stand(1, 1);
    SkillData& dash = Skill(11001);
    dash.movespeed_x = 300;
    dash.move_duration = 300;
    dash.area_type = 2;
    dash.area_right = 900;
    Use(dash, PETSKILL);
    ASSERT_THAT(*hits, SizeIs(1));
    EXPECT_THAT(std::tuple(hits->at(0)->GetByte("1"), hits->at(0)->GetInt("2")), FieldsAre(2, 2));
    ByteArray end(hits->at(0)->GetByteArray("5")->Bytes);
    EXPECT_GT(end.ReadInt(), 1000);
    EXPECT_LT(end.ReadInt(), -700);

    dash.casting_time = 200;
    Use(dash);
    EXPECT_TRUE(casts->at(0)->ContainsKey("5"));
    EXPECT_FALSE(hits->at(1)->ContainsKey("5"));
}

TEST_F(HitTest, WeakestThenNearestTargetsAreHit) {
    Stand(1, 0.5f, 500);
    Stand(2, 1.2f, 200);
    Stand(3, 0.8f, 200);
    Stand(4, -0.6f, 1);
    Stand(5, 1.8f, 1);
    Stand(6, 1, 1)->CharacterState->isDying = true;
    Strike();
    const AttackEnchant longer{.area1 = 50, .atk_cnt1 = 1};
    Arms().SetAttackEnchant(&longer);
    Strike();
    Arms().SetAttackEnchant(nullptr);
    Me().CharacterState().facingDirection = -1;
    Strike();
    EXPECT_THAT(SentMonsters(), ElementsAre(Ids{3, 2}, Ids{5, 3, 2}, Ids{4}));
}

// Fire Bolt has three stages. The first reaches 2.5 and hits a monster up to twice, the second reaches 4 and hits it up
// to once, and the third always hits, up to 3.2 on both sides.
TEST_F(HitTest, StagesHaveTheirOwnAreasAndHitLimits) {
    Stand(1, 1);
    Stand(2, 3.8f);
    Stand(3, -3);
    SkillData& bolt = Skill(11002);
    bolt.dul_target_count = 1;
    for (int use = 0; use < 2; use++) {
        Use(bolt);
        EXPECT_THAT(SentMonsters(), ElementsAre(Ids{1}, Ids{2}, Ids{1, 3}));
    }
    EXPECT_EQ(hits->back()->GetByte("6"), 4);
    EXPECT_THAT(*casts, SizeIs(2));

    bolt.skill_extra_id = 77; // doesn't exist, so the skill's own area is used
    Use(bolt);
    EXPECT_THAT(SentMonsters(), ElementsAre(Ids{1}));
}

TEST_F(HitTest, SkillsAlsoHitAMonsterTouchingTheHerosBack) {
    Stand(1, -0.25f);
    for (const int id : {11001, 11002, 16001}) {
        Use(Skill(id));
        EXPECT_THAT(SentMonsters(), Each(Ids{1})) << id;
        EXPECT_FALSE(hits->empty());
    }
}

TEST_F(HitTest, TargetTypeDecidesWhatIsSent) {
    Stand(1, 1);
    const struct {
        uint8_t target;
        int limit, reach, cast;
        std::vector<Ids> sent;
        const char* error;
    } cases[] = {
        {0, 3, 200, 0, {Ids{}}},   {3, 3, 200, 100, {Ids{}}}, {1, 3, 200, 100, {Ids{1}}},
        {1, 3, 10, 0, {Ids{}}},    {1, 3, 10, 100, {}},       {2, 3, 10, 100, {Ids{}}},
        {1, 0, 200, 100, {}},      {1, 0, 200, 0, {Ids{}}, "smaller than 1. Check skill data 11001"},
        {4, 3, 200, 0, {}, "Unused type"}, {5, 3, 200, 0, {}, "Unknown type"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        SkillData& skill = Skill(11001);
        skill.skill_target_type = each.target;
        skill.monster_limit = each.limit;
        skill.area_right = each.reach;
        skill.casting_time = each.cast;
        if (each.error) ExpectError(each.error);
        Equip(JOBSKILL, {});
        Equip(JOBSKILL, {&skill});
        Arms().ClickJobSkill(0);
        Step(0.3);
        Step(0.5);
        EXPECT_EQ(SentMonsters(), each.sent);
    }
}

TEST_F(HitTest, SceneDecidesWhichPlayersCanBeHit) {
    FieldBot foe(server, {.name = "Foe", .x = 1040, .y = 784}), ally(server, {.name = "Ally", .x = 1060, .y = 784}),
        stranger(server, {.name = "Stranger", .x = 1080, .y = 784});
    Wait(1);
    Stand(1, 1);
    PlayerForce::AddEnemy(foe.cid);
    PlayerForce::AddAlly(ally.cid);
    Strike();
    Rules().enableRestrictedPvP = true;
    Strike();
    Rules().enableFreePvP = true;
    Rules().enableMonster = false;
    Strike();
    EXPECT_THAT(SentPlayers(), ElementsAre(Ids{}, Ids{foe.cid}, Ids{foe.cid, stranger.cid}));
    EXPECT_THAT(hits->back()->GetIntArray("3"), IsEmpty());
}

TEST_F(HitTest, AuraIsRequestedOnceUntilTheReply) {
    const Requests &auras = *Listen(Protocol::REQUEST_AURA_SKILL), &ellies = *Listen(Protocol::REQUEST_ELLY_SKILL);
    Use(Skill(11005));
    Use(Skill(11005));
    ASSERT_THAT(auras, SizeIs(1));
    EXPECT_EQ(auras[0]->GetInt("1"), 11005);

    Arrive(Protocol::REQUEST_AURA_SKILL, ResultCode::NOT_MANA);
    Me().playerBuff->AuraOn(11005, false);
    Use(Skill(11005));
    ASSERT_THAT(auras, SizeIs(2));
    EXPECT_EQ(auras[1]->GetInt("1"), 0);
    EXPECT_FALSE(Arms().IsJobSkillCoolTime(2));

    Use(Skill(11006));
    EXPECT_EQ(ellies.at(0)->GetInt("1"), 11006);
    EXPECT_THAT(*hits, IsEmpty());
}
