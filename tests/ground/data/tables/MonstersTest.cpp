/*
 * Checks how monster, skill, behaviour, model, arrangement, random and monster book rows turn into
 * the records the game uses. Two kinds of input are used: rows whose fields hold their own column
 * number, so that a misplaced column shows up as a wrong value, and a changeable test world whose
 * tables are edited with SQL and read again. Monster records draw on the model, behaviour, skill,
 * buff, sound and text tables, so a change to one table can alter what a lookup in another
 * returns. Expected failures are either collected in the fixture's error list, which Take empties,
 * or thrown as exceptions.
 */
#include "engine/Errors.h"
#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/jobs/HealthData.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/data/tables/sound/SoundDataManager.h"
#include "ground/data/texts/cText.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::AllOf, testing::Each, testing::ElementsAre, testing::Field, testing::FieldsAre, testing::FloatEq,
    testing::Gt, testing::IsEmpty, testing::IsSupersetOf, testing::NotNull, testing::Pointwise, testing::SizeIs;
// These handles are fixed at compile time, but what they lead to is not: tests go on using them
// after Change has read the tables again.
constexpr auto monsters = OrvaneDataManager::monsterDataManager;
constexpr auto models = OrvaneDataManager::globalMobDataManager;

TEST(MonsterRowsTest, ColumnOrder) {
    ExpectColumnOrder<MonsterData>();
    ExpectColumnOrder<MonsterAIData>();
    ExpectColumnOrder<MonsterSkillData>();
    ExpectColumnOrder<GlobalMobData>();
    ExpectColumnOrder<MOBARRANGE>();
    ExpectColumnOrder<InfiniteSpawnData>();
    ExpectColumnOrder<MonsterBookData>();
}

// RowOfPlaces numbers the fields 1, 2, 3 and so on, so the four options become the pairs (6, 7) to
// (12, 13). Buffs() must skip an option of type 0 and close the gap: with options 0 and 2 cleared,
// the second option moves to index 0.
TEST(MonsterRowsTest, HealthLevelHasOnlyItsSetOptions) {
    auto row = RowOfPlaces<HealthData>();
    EXPECT_THAT(std::tie(row.Level, row.NeedExp, row.IconID, row.DescID, row.Grade), FieldsAre(1, 2, 3, 4, 5));
    EXPECT_THAT(row.Buffs(), ElementsAre(FieldsAre(6, 7), FieldsAre(8, 9), FieldsAre(10, 11), FieldsAre(12, 13)));
    row.options[0].Type = row.options[2].Type = 0;
    // ASSERT rather than EXPECT, because the next line indexes the result and must not run on an
    // empty list.
    ASSERT_THAT(row.Buffs(), ElementsAre(FieldsAre(8, 9), FieldsAre(12, 13)));
    EXPECT_EQ(row.Buffs()[0].OptionType(), OptionType::MAX_ATK);
}

// Times are stored in milliseconds and divided by 1000, whether they come from the row or from the
// arguments: columns 5 and 9 give 0.005 and 0.009, and the arguments 1500 and 250 give 1.5 and
// 0.25. Text columns hold their place as text, hence the "4".
TEST(MonsterRowsTest, SkillReadsItsColumnsWithTimesInSeconds) {
    const MonsterSkillGameData skill(RowOfPlaces<MonsterSkillData>(), true, 3, 0.5f, 1500, 250, false, {});
    EXPECT_THAT(std::tie(skill.id, skill.dmg, skill.skillAreaEffect, skill.tickCount, skill.attackType,
                         skill.attributeType, skill.soundconditionid),
                FieldsAre(1, 2, "4", 8, eMonsterAttackType{10}, AttributeType{17}, 0));
    EXPECT_THAT(std::tie(skill.atkRectLeft, skill.atkRectTop, skill.atkRectRight, skill.atkRectBot, skill.dmgRectX,
                         skill.knockback_x),
                FieldsAre(11, 12, 13, 14, 15, 16));
    EXPECT_THAT((std::array{skill.castingStateTime, skill.tickTime, skill.attackStateTime, skill.coolTime}),
                Pointwise(FloatEq(), {0.005f, 0.009f, 1.5f, 0.25f}));
}

using MonsterTablesTest = ChangedWorld;

TEST_F(MonsterTablesTest, MonsterReadsItsColumns) {
    // The row's text number is only a column place and has no text behind it, so the name becomes
    // TEXT_ERROR and the error logged for it has to be allowed.
    AllowError("no text");
    const MonsterGameData monster(RowOfPlaces<MonsterData>());
    EXPECT_THAT(std::tie(monster.monsterID, monster.global_monsterID, monster.name, monster.targetType,
                         monster.moveType, monster.mobType, monster.attributeType, monster.isHybrid, monster.isBoss),
                FieldsAre(1, 2, "TEXT_ERROR", MonsterTargetType{7}, MonsterMoveType{8}, MonsterType{9},
                          AttributeType{13}, false, false));
    // The last two columns are kept both as the numbers 22 and 23 and as the buff records with
    // those ids.
    EXPECT_THAT(monster.stat, FieldsAre(11, FloatEq(0.006f), 14, 15, 16, 17, 18, 19, 20, 21, 22, 23,
                                        Field(&BuffGameData::id, 22), Field(&BuffGameData::id, 23)));
}

TEST_F(MonsterTablesTest, BehaviourReadsItsColumns) {
    const auto row = RowOfPlaces<MonsterAIData>();
    // Slot 0 is the normal attack, which has no columns for these values and gets an HP rate of 1
    // and priority 0. The other four slots take three columns each, in the order rate, priority,
    // skill id: slot 1 reads 19, 20 and 21, and the rate 19 becomes 0.019.
    EXPECT_THAT(row.GetSkillHpRateArr(), Pointwise(FloatEq(), {1.f, 0.019f, 0.022f, 0.025f, 0.028f}));
    EXPECT_THAT(row.GetSkillPriorityArr(), ElementsAre(0, 20, 23, 26, 29));

    const MonsterAIGameData ai(row);
    // Both radii are squares of their ranges, 0.02 * 0.02 = 0.0004 and 0.15 * 0.15 = 0.0225, so
    // they must be compared with squared distances.
    EXPECT_THAT((std::array{ai.searchRange, ai.searchRadius, ai.moveSpeed, ai.chaseSpeed, ai.attackRange,
                            ai.attackRadius, ai.chaseStateTime}),
                Pointwise(FloatEq(), {0.02f, 0.0004f, 0.03f, 0.04f, 0.15f, 0.0225f, 0.168f}));
    EXPECT_THAT(std::tie(ai.id, ai.moveMaxTime, ai.patternCount), FieldsAre(1, 10, 11));
    // The normal attack is built without a skill row: its id is 0 and isSkill is false, yet it can
    // be used, and its times come from columns 16 and 17 of the behaviour row.
    const MonsterSkillGameData& normal = ai.skillDatas[0];
    EXPECT_THAT(std::tie(normal.id, normal.canUse, normal.isSkill, normal.isCastingIgnoreState, normal.hpRate,
                         normal.attackStateTime, normal.coolTime),
                FieldsAre(0, true, false, true, 1, FloatEq(0.016f), FloatEq(0.017f)));
    // An unknown skill keeps the id it was asked for (21, 24, 27 and 30) but is marked unusable,
    // so canUse has to be checked before such a slot is used.
    for (int slot = 1; slot <= 4; slot++) // these skills don't exist
        EXPECT_THAT(std::tie(ai.skillDatas[slot].id, ai.skillDatas[slot].canUse), FieldsAre(18 + 3 * slot, false));
}

TEST_F(MonsterTablesTest, MonsterCombinesSeveralTables) {
    const MonsterGameData& king = *monsters->GetMobData(5003);
    EXPECT_THAT(std::tie(king.name, king.isBoss, king.iconIndex, king.templateIndex, king.templateSequence),
                FieldsAre("Slime King", true, 3, "5003", "Public/MONSTER/003"));
    EXPECT_THAT(std::tie(king.mainAI.id, king.bossAI.id), FieldsAre(2, 3));
    EXPECT_TRUE(monsters->GetMobData(5002)->isHybrid);

    EXPECT_EQ(king.stat.passiveOption01, BuffDataManager::Instance()->GetBuffDatas(12001));
    EXPECT_FALSE(king.stat.passiveOption02);
    EXPECT_THAT(king.soundData(), AllOf(NotNull(), SoundDataManager::Instance()->GetSoundDataByCondition(2)));
    EXPECT_FALSE(monsters->GetMobData(5002)->soundData());

    // The size check matters because Each also accepts an empty list, which would hide effects
    // that were never loaded.
    const auto ofGroup = [](int id) { return AllOf(SizeIs(Gt(0u)), Each(Field(&EffectGroupData::group_id, id))); };
    // Names the five slots in order; the binding stops compiling if the number of slots changes.
    const auto& [normal, lunge, slam, unused, alsoUnused] = king.bossAI.skillDatas;
    EXPECT_THAT(std::tie(slam.id, slam.canUse, slam.isSkill, slam.priority, slam.hpRate, slam.attackStateTime,
                         slam.coolTime, slam.isCastingIgnoreState),
                FieldsAre(5102, true, true, 2, FloatEq(0.5f), FloatEq(1.2f), FloatEq(12), true));
    EXPECT_THAT(slam.effectGroupDataList, ofGroup(2));
    EXPECT_THAT(normal.effectGroupDataList, ofGroup(1));
    EXPECT_FALSE(lunge.isCastingIgnoreState);
    EXPECT_FALSE(unused.canUse);

    // Looking up a skill by id gives the very object held inside a monster's behaviour, not a
    // copy, which is why addresses are compared here. An id that no monster uses gives null.
    EXPECT_EQ(monsters->GetMobSkillData(5102), &slam);
    EXPECT_EQ(monsters->GetMobSkillData(5101), &monsters->GetMobData(5002)->mainAI.skillDatas[1]);
    EXPECT_FALSE(monsters->GetMobSkillData(77));
    EXPECT_EQ(monsters->tutorialMobAI.id, 1000);
}

TEST_F(MonsterTablesTest, TemplatePathsComeFromTheModelTable) {
    // The sequence is read as a number and padded to at least three digits: " 7" becomes 007,
    // while 1234 keeps its four digits. Text that is no number counts as 0, but an empty sequence
    // gives an empty path.
    const std::pair<const char*, const char*> cases[] = {
        {" 7", "Public/MONSTER/007"}, {"1234", "Public/MONSTER/1234"}, {"abc", "Public/MONSTER/000"}, {"", ""}};
    for (const auto& [sequence, path] : cases) {
        Change(models, Format("UPDATE GlobalMobData SET Sequence='{0}', ImageResource='' WHERE No=5002", sequence));
        // Built straight from a row, so only the model table has to be read again for each case.
        // With ImageResource empty, templateIndex falls back to "810000101".
        const MonsterGameData monster(MonsterData{.global_mob_id = 5002});
        EXPECT_THAT(std::tie(monster.templateSequence, monster.templateIndex), FieldsAre(path, "810000101"));
    }
}

TEST_F(MonsterTablesTest, DefaultsReplaceMissingModelsAndBehaviours) {
    // Monster 5003 now points to a model and a main behaviour that don't exist, and the tutorial
    // behaviour is gone too. The behaviours fall back to row 1 and the model to the default one,
    // while the boss behaviour 3 is untouched.
    Change(monsters, "UPDATE MonsterData SET global_mob_id = 77, ai_id = 77 WHERE monster_id = 5003;"
                     "DELETE FROM MonsterAIData WHERE ai_id = 1000");
    const MonsterGameData* king = monsters->GetMobData(5003);
    EXPECT_THAT(std::tie(king->iconIndex, king->templateSequence, king->mainAI.id, king->bossAI.id),
                FieldsAre(1, "Public/MONSTER/001", 1, 3));
    EXPECT_EQ(monsters->tutorialMobAI.id, 1);

    int failures = 0;
    // The callback runs only on a miss. Even then monster 77 yields a usable default record, so
    // the caller gets both the signal and a monster, and nothing is logged.
    EXPECT_EQ(monsters->GetMobData(5003, [&] { failures++; }), king);
    EXPECT_EQ(monsters->GetMobData(77, [&] { failures++; })->name, "Stray Slime");
    EXPECT_EQ(failures, 1);
    EXPECT_THAT(errors.Take(), IsEmpty());

    // Now the defaults themselves are removed. The models go first, so that the monster records
    // made by the second read already miss the default model.
    Change(models, "DELETE FROM GlobalMobData WHERE No = 810000101");
    Change(monsters, "DELETE FROM MonsterAIData WHERE ai_id = 1; DELETE FROM MonsterData WHERE monster_id <> 5003");
    const MonsterGameData* bare = monsters->GetMobData(5003);
    // With no default left the record is still built, with an empty path and zeroed behaviour, and
    // the losses are logged.
    EXPECT_THAT(std::tie(bare->templateIndex, bare->templateSequence, bare->mainAI.moveSpeed),
                FieldsAre("810000101", "", 0));
    EXPECT_THAT(errors.Take(), IsSupersetOf({"Cannot find globalMobData. 810000101",
                                             "MonsterAIData has neither 77 nor the default row"}));
    // The default monster row was deleted as well, so an unknown id has nothing to fall back on
    // and the lookup throws instead of returning null.
    EXPECT_THROW(monsters->GetMobData(77), KeyError);
    EXPECT_EQ(king->mainAI.id, 1); // the old record is still there
}

// Ids must be unique within a table: a repeated one makes the read throw rather than letting one
// row replace the other.
TEST_F(MonsterTablesTest, DuplicateIdFailsTheRead) {
    EXPECT_THROW(Change(models, "UPDATE GlobalMobData SET No = 5001 WHERE No = 5002"), KeyError);
    EXPECT_THROW(Change(monsters, "UPDATE MonsterData SET monster_id = 5001 WHERE monster_id = 5002"), KeyError);
}

TEST_F(MonsterTablesTest, MissingModelIsLoggedOrReportedToTheCaller) {
    int failures = 0;
    EXPECT_TRUE(models->GetMobDataByNo(5001, [&] { failures++; }));
    // Passing a callback replaces the log entry: the final check finds an error for 0 but none for
    // 77.
    EXPECT_FALSE(models->GetMobDataByNo(77, [&] { failures++; }));
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(models->GetMobDataByNo(0));
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find globalMobData. 0"));
}

TEST_F(MonsterTablesTest, ArrangementsAreGroupedByMapInTableOrder) {
    const auto arrangements = OrvaneDataManager::mobArrangeManager;
    // Rows 1 and 5 become 99 and 95, so table order and number order now disagree. The group must
    // list 99 first, which a list sorted by No would not.
    Change(arrangements, "UPDATE MOBARRANGE SET StageID = 12, MapGroupID = 3, No = 100 - No WHERE No IN (1, 5)");
    const auto rows = arrangements->GetDataList_MOBARRANGE(12, 3);
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0].ToString(), "No[99],");
    // Comparing addresses works because the list is a view of the manager's own rows; a returned
    // copy would have other addresses.
    EXPECT_EQ(arrangements->GetData_MOBARRANGE(95), &rows[1]);

    EXPECT_TRUE(arrangements->GetDataList_MOBARRANGE(12, 4).empty());
    EXPECT_FALSE(arrangements->GetData_MOBARRANGE(1));
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find mobarrange data. stageID = 12, groupID = 4",
                                           "Cannot find mobarrange data. 1"));
}

TEST_F(MonsterTablesTest, RandomTableRepeatsAfterItsLastRow) {
    const auto random = OrvaneDataManager::randomDataManager;
    Change(random, "DELETE FROM RandomTableData; INSERT INTO RandomTableData VALUES (30), (10), (20)");
    // The index wraps around at the number of rows: with three rows, 3 reads row 0 and 22 reads
    // row 1. Values stay in insertion order. The first pair is spelled out so that the braced ones
    // after it can take its type.
    for (const auto& [index, value] : {std::pair(0, 30), {2, 20}, {3, 30}, {22, 10}})
        EXPECT_EQ(random->_GetRandomTableRawValue(index), value);
    // Wrapping doesn't extend to negative indexes, and an empty table throws even for index 0, as
    // there is no row count to wrap by.
    EXPECT_THROW(random->_GetRandomTableRawValue(-1), OutOfRangeError);
    Change(random, "DELETE FROM RandomTableData");
    EXPECT_THROW(random->_GetRandomTableRawValue(0), OutOfRangeError);
}

TEST_F(MonsterTablesTest, BookNamesStatsAndKnowsItsItems) {
    using enum OptionType;
    // The position in this list is the number stored in the table, from 0 to 17, because the loop
    // raises monster_option_type by one per entry. Entries must therefore stay in this order. Both
    // 0 and the first number past the end, 17, mean NONE with an empty name.
    const std::pair<OptionType, int> stats[] = {
        {NONE, 0},         {STR, 262073},     {INT, 262074},   {DEX, 262075},     {LUK, 262076},
        {MAX_HP, 262077},  {MIN_ATK, 262078}, {MAX_ATK, 262079}, {BAS_ATK, 262080}, {ALL_SKL_ATK, 262081},
        {DFN, 262082},     {MAG_DFN, 262083}, {ACR, 261132},   {DODGE, 261133},   {CRTCAL_PER, 262084},
        {CRTCAL_DMG, 262085}, {MOVE_SPD_UP, 262084}, {NONE, 0}};
    MonsterBookData entry{};
    for (const auto& [option, text] : stats) {
        EXPECT_EQ(entry.m_eOptionType(), option);
        EXPECT_EQ(entry.m_strOptionName(), text ? cText::GetText(text) : "") << text;
        entry.monster_option_type++;
    }

    const auto book = OrvaneDataManager::monsterBookDataManager;
    EXPECT_TRUE(book->UsedForMonsterBook(30402));
    EXPECT_FALSE(book->UsedForMonsterBook(5001));
    // The map list keeps 0 as an entry of its own, so it is one longer than the list of map data.
    EXPECT_THAT(book->GetLeaderMapList(), ElementsAre(101, 0, 103)) << "in the order of their first rows";
    EXPECT_EQ(book->GetLeaderMapDataList().size(), 2u);
    EXPECT_EQ(book->GetMonsterBookDataList(101).size(), 4u);
    EXPECT_EQ(book->GetMonsterBookDataList(MonsterBookOptionType::CriDamage).front()->book_id, 5);
}

} // namespace
