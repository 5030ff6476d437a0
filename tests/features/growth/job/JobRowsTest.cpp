/*
 * Checks rows of job, level, enchant and power tables and the lookups that the data managers offer
 * on them. Some rows hold each column's place number as its value, so a swapped column shows up as
 * a wrong number. Other tests rewrite a table with SQL through Change first, and their
 * expectations rest on the gaps, ties and duplicates made there.
 */
#include "game/skills/SkillTreeDataManager.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/jobs/CharDataManager.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/jobs/PowerValueDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

using testing::ElementsAre, testing::ElementsAreArray;

namespace {

using JobsTest = ChangedWorld;
using enum JobBaseType;

TEST_F(JobsTest, ColumnsAreReadIntoTheirFields) {
    ExpectColumnOrder<AttackEnchant>();
    ExpectColumnOrder<CharStatusData>();
    ExpectColumnOrder<JobBaseData>();
    ExpectColumnOrder<CharacteristicData>();
    ExpectColumnOrder<PowerValueData_DB>("PowerValueData");

    std::vector<int> models;
    // Parts 0 to 3 come from columns 11, 12, 13 and 9, so they don't follow the order of the
    // columns. Parts 4 and 5 have no model and give 0.
    for (int part = 0; part <= 5; part++)
        models.push_back(RowOfPlaces<JobBaseData>().GetGlobalMobIDOfBodyPart(JobBaseData::BodyPartType{part}));
    EXPECT_THAT(models, ElementsAre(11, 12, 13, 9, 0, 0));

    const SkillTreeData t(RowOfPlaces<CharacteristicData>());
    EXPECT_THAT((std::vector<int>{t.m_nId, t.m_nNameId, t.m_nDescId, t.m_nIconId, int(t.m_eJobBaseType), t.m_nCurrLevel,
                                  t.m_nGroupId, t.m_nOptionId, t.m_nPage, t.m_nNeedLevel, t.m_nNeedSkillPoint,
                                  t.m_nNeedSkillEnchantPoint, t.m_nNeedSkill1, t.m_nNeedSkill2, t.m_nPositionX,
                                  t.m_nPositionY, t.m_nApplyFlag, t.m_nBattlePower, t.m_nStartLevel, t.m_nExtra1,
                                  t.m_nExtra2, t.m_nRecommand}),
                ElementsAreArray({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22}));
    EXPECT_EQ(SkillTreeDataManager::Instance()->GetSkillTreeData(301)->m_nOptionId, 11002);
}

TEST_F(JobsTest, SumOfTwoRowsKeepsTheFirstJob) {
    const auto left = RowOfPlaces<CharStatusData>();
    CharStatusData right = left;
    right.job = 9;
    right.hp = 100;
    std::vector<int> sum;
    (left + right).EachColumn([&](auto... column) { sum = {column...}; });
    // The job stays 1, the second column is cleared, hp gives 3 + 100, and columns 4 to 12 are
    // added, as in 4 + 4 = 8. The last six end as 0.
    EXPECT_THAT(sum, ElementsAre(1, 0, 103, 8, 10, 12, 14, 16, 18, 20, 22, 24, 0, 0, 0, 0, 0, 0));
}

TEST_F(JobsTest, LevelsGiveProgressAndSkillPoints) {
    const auto levels = OrvaneDataManager::charDataManager;
    // Levels 7 and 8 now start at the same experience, and the wizard (job 3) has a gap between
    // levels 1 and 3.
    Change(levels, R"(
        UPDATE CharStatusData SET skill_point = level * job;
        UPDATE CharStatusData SET exppoint = 900 WHERE level IN (7, 8);
        DELETE FROM CharStatusData WHERE job = 3 AND level = 2)");
    EXPECT_EQ(levels->GetCharStatusData(KNIGHT, 3)->exppoint, 150);
    EXPECT_EQ(levels->GetCharStatusData(KNIGHT, 3)->eJobType(), KNIGHT);
    EXPECT_FALSE(levels->GetCharStatusData(KNIGHT, 81));
    EXPECT_FALSE(levels->GetCharStatusData(ALL, 1));

    EXPECT_EQ(levels->GetExpPercent(KNIGHT, 2, 50), 0);
    // Level 2 spans 50 to 150 experience, so this is (75 - 50) / (150 - 50).
    EXPECT_EQ(levels->GetExpPercent(KNIGHT, 2, 75), 0.25f);
    EXPECT_EQ(levels->GetExpPercent(KNIGHT, 80, 0), 1) << "the last level";
    EXPECT_EQ(levels->GetExpPercent(WIZARD, 2, 0), 1) << "no row";
    EXPECT_EQ(levels->GetExpPercent(KNIGHT, 7, 900), 1) << "a level that needs no experience";

    EXPECT_EQ(levels->GetTotalSkillPoint(KNIGHT, 3), 2 + 4 + 6);
    // The gap at level 2 is skipped, and level 3 still counts.
    EXPECT_EQ(levels->GetTotalSkillPoint(WIZARD, 3), 3 + 9);
    EXPECT_EQ(levels->GetTotalSkillPoint(KNIGHT, 0), 0);
    // A job without rows gives -1, which tells it from level 0, where the sum is 0.
    EXPECT_EQ(levels->GetTotalSkillPoint(ALL, 3), -1);
}

TEST_F(JobsTest, FirstMatchingRowOfAJobIsUsed) {
    const auto jobs = OrvaneDataManager::jobBaseDataManager;
    // The deletion has to come first, or it would also take the male row that moves over from job
    // 3.
    Change(jobs, R"(
        DELETE FROM JobBaseData WHERE job = 2 AND sex = 1;
        UPDATE JobBaseData SET job = 2, base_face = 7 WHERE job = 3)");
    EXPECT_EQ(jobs->GetJobBaseData(KNIGHT)->sex, 2);
    EXPECT_EQ(jobs->GetJobBaseData(KNIGHT, GenderType::FEMALE)->base_face, 2);
    EXPECT_EQ(jobs->GetJobBaseData(KNIGHT, GenderType::MALE)->base_face, 7);
    EXPECT_FALSE(jobs->GetJobBaseData(KNIGHT, GenderType::NONE));
    EXPECT_FALSE(jobs->GetJobBaseData(WIZARD));
}

TEST_F(JobsTest, EnchantStepsAreSortedByExperience) {
    const auto jobs = OrvaneDataManager::jobBaseDataManager;
    Change(jobs, R"(
        DELETE FROM AttackEnchant WHERE rowid > 6;
        WITH step(place, j, l, e) AS (VALUES (1, 1, 4, 300), (2, 2, 1, 0), (3, 1, 1, 10), (4, 1, 1, 5), (5, 1, 3, 100),
                                             (6, 1, 2, 100))
        UPDATE AttackEnchant SET (job, job_level, job_exp) =
            (SELECT j, l, e FROM step WHERE place = AttackEnchant.rowid))");
    std::vector<int> order, reached;
    for (const AttackEnchant& step : jobs->GetAttackEnchantList(WARRIOR)) order.push_back(step.job_level);
    // Of the two steps with level 1 only the first in the table stays, the one at 10. Levels 3 and
    // 2 both need 100 and keep the table's order.
    EXPECT_THAT(order, ElementsAre(1, 3, 2, 4));

    // At 100 the later of two equal steps wins, hence level 2. The last value would be 0 if it
    // were cut to 32 bits, and no step would be found.
    for (const int64_t exp : {9L, 10L, 99L, 100L, 299L, 1L << 32}) {
        const AttackEnchant* step = jobs->GetAttackEnchant(WARRIOR, exp);
        reached.push_back(step ? step->job_level : 0);
    }
    EXPECT_THAT(reached, ElementsAre(0, 1, 1, 2, 2, 4));
    EXPECT_FALSE(jobs->GetAttackEnchant(WIZARD, 1000));
}

TEST_F(JobsTest, OptionsAndStatsHaveTheirOwnRates) {
    const auto rates = OrvaneDataManager::powerValueDataManager;
    EXPECT_EQ(rates->GetRateByOptionType(OptionType::BAS_ATK), 2.5f);
    EXPECT_EQ(rates->GetRateByOptionType(OptionType::NONE), 0) << "the rows for plain figures have no option";
    EXPECT_EQ(rates->GetRateByPowerType(E_POWER_VALUE_TYPE::DEFENCE), 0.125f);
    EXPECT_EQ(rates->GetRateByPowerType(E_POWER_VALUE_TYPE::MAGIC_DEFENCE), 1);
    EXPECT_EQ(rates->GetRateByPowerType(E_POWER_VALUE_TYPE::OPTION), 1);
}

} // namespace
