#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/combat/hits/GamePhysics2DUtility.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/data/tables/skills/SkillExtraData.h"
#include "tests/game/character/combat/Sparring.h"
#include "user/character/CustomUtilsAttacks.h"

using testing::AnyOf, testing::ElementsAre, testing::FieldsAre, testing::FloatEq, testing::IsEmpty, testing::SizeIs;
using namespace CommonUtil;
using namespace GamePhysics2DUtility;

static auto IsRect(float x, float y, float width, float height) {
    return FieldsAre(FloatEq(x), FloatEq(y), FloatEq(width), FloatEq(height));
}

TEST(HitAreas, AreMirroredAndUseTheTablesUnits) {
    SkillData skill{.area_top = 200, .area_bottom = -50, .area_left = 100, .area_right = 300};
    EXPECT_THAT(CreateRectFromSkillData(skill, {10, 5, 0}, -1, 50), ElementsAre(IsRect(9, 4.5f, -2.5f, 2.5f)));
    skill.area_type = 2;
    EXPECT_THAT(CreateRectFromSkillData(skill, {10, 5, 0}, 1),
                ElementsAre(IsRect(11, 4.5f, 2, 2.5f), IsRect(9, 4.5f, -2, 2.5f)));
    EXPECT_THAT(CreateRectFromSkillExtraData({}, 3, {10, 5, 0}, 1), ElementsAre(Rect{}));
    EXPECT_THAT(CreateMonSkillRect(-100, 200, 150, -50, {10, 5, 0}), IsRect(9, 6.5f, 3, -2));
    EXPECT_THAT(CreateRectFromBounds(100, 200, 150, 50, {10, 5, 0}), IsRect(9, 6.5f, 3, -2));
}

TEST(CombatDisplay, NumberTypesAndBuffPositions) {
    using enum eDmgTxt_DmgType;
    for (const auto& [damage, critical, blocked, kind] :
         {std::tuple{0, true, true, MISS}, {5, true, true, BLOCK}, {-5, true, false, CRIT}, {-5, false, false, HEAL},
          {5, false, false, ATK}})
        EXPECT_EQ(GetDmgTxtType(Faction::Monster, damage, critical, blocked), kind);
    for (const auto& [place, x, y] : {std::tuple{0, -1.f, 4.f}, {5, 1, 2}, {7, 0, 0}, {8, 1, 0}, {9, 0, 0}})
        EXPECT_EQ(GetBuffFXPosition(eBuffEffectPositionType{place}, {7, 7, 2, 4}), (Vector3{x, y, 0})) << place;
}

class CombatTablesTest : public SampleWorld {};

TEST_F(CombatTablesTest, DamageIsSplitOverAllHitsWithoutLoss) {
    const VictimPacketData victim(1, 100, Faction::Monster, eDamageCondition::None);
    const auto split = [&](Faction side, int skill, int index) {
        return GetTickSkillInfo({.skillID = skill, .attackIndex = index, .faction = side}, victim);
    };
    EXPECT_THAT(split(Faction::Player, 11002, 2), FieldsAre(1, 0, 100, 100));
    EXPECT_THAT(split(Faction::OtherPlayer, 11002, 3), FieldsAre(2, FloatEq(0.1f), 50, 50));
    EXPECT_THAT(split(Faction::Player, 11002, 9), FieldsAre(3, FloatEq(0.08f), 33, 34));
    for (Faction side : {Faction::Player, Faction::Monster, Faction::Pet})
        EXPECT_THAT(split(side, 424242, 1), FieldsAre(1, 0, 100, 100));
}

TEST_F(CombatTablesTest, EveryJobCanAttackAndChargeWithEachWeapon) {
    const auto skills = OrvaneDataManager::skillDataManager;
    for (const JobType& job : JobType::Rows())
        for (WeaponType weapon : job.primaryWeaponSet) {
            SCOPED_TRACE(Format("{0} {1}", job.Key, weapon));
            for (int id : CustomUtils::GetBasicAttackSkillIDList(job.Key, weapon))
                EXPECT_TRUE(skills->GetData_SkillData(id) && skills->GetAttackTimeDataGroup(id)) << id;
            EXPECT_THAT(skills->GetChargeSkillList(job.Key, weapon), SizeIs(AnyOf(1, 3)));
        }
    EXPECT_THAT(skills->GetChargeSkillList(JobBaseType::WIZARD, WeaponType::None), IsEmpty());
    ExpectError("charge skill data for jobtype ALL weapontype Bow");
    EXPECT_THAT(skills->GetChargeSkillList(JobBaseType::ALL, WeaponType::Bow), IsEmpty());
}

TEST_F(Sparring, DamageNumberStartsAboveTheVictimOrWhereAGiantIsHit) {
    Enter();
    const float own = Me().playerHealth->HitAreaWorldCoord().height;
    const auto victim = SceneObject::Create("victim");
    for (const auto& [tall, below, expected] :
         {std::tuple{0.5f, 0.f, 1.3f}, {1.5f, 0, 1.8f}, {4, 0, 1.2f}, {4, -1, 0.5f}, {4, 2, 2.5f}}) {
        victim->SetPosition(Me().Object().Position() - Vector3{0, below * own, 0});
        const Vector3 start =
            GetDmgTxtStartPos(victim, {0, 0, 1, tall * own}, {.id = Own().CID, .faction = Faction::Player});
        EXPECT_NEAR(start.y - victim->Position().y, expected * own, 0.21) << tall << " " << below;
    }
}

TEST(CombatHelpers, VictimDataReadsItsFlags) {
    const auto condition = [](int bits) { return static_cast<eDamageCondition>(bits); };
    const VictimPacketData dead(7, 10, Faction::Monster, condition(3));
    EXPECT_TRUE(dead.isCrit && dead.isDead);
    EXPECT_FALSE(dead.isAlreadyDead || dead.isDodge || dead.isImmune || dead.isDot || dead.isDown || dead.isPvPDead ||
                 dead.isBlocked);
    const VictimPacketData blocked(7, 10, AttackPacketType::Player, condition(257));
    EXPECT_TRUE(blocked.isCrit && blocked.isBlocked);
    EXPECT_EQ(blocked.faction, Faction::OtherPlayer);
    EXPECT_EQ(VictimPacketData(7, 10, AttackPacketType::Monster, condition(0)).faction, Faction::Monster);
    EXPECT_EQ(VictimPacketData(7, 10, AttackPacketType::Heal, condition(0)).faction, Faction::Player);
}
