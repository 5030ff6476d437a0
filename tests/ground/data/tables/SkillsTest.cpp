/*
 * Skill rows, their attack stages and their timed events are checked from column to computed
 * value. RowOfPlaces supplies rows whose columns hold their own position, so a swapped column
 * shows up as a wrong number. Stages come from one flat row that is split into three, and the
 * attack number then selects the stage that gives the area, the forced hit and the range. Tests
 * with plain TEST need no tables, whereas those on SkillsTest look up linked rows through the
 * managers and read the logged errors.
 */
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/AttackTimeDataManager.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/data/tables/skills/DBSkillExtraData.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/tables/skills/SkillExtraData.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

using testing::AllOf, testing::Each, testing::ElementsAre, testing::IsEmpty, testing::SizeIs;

namespace {

using SkillsTest = ChangedWorld;
constexpr auto skills = OrvaneDataManager::skillDataManager;

TEST_F(SkillsTest, EveryColumnReachesItsField) {
    AllowError("no text");
    ExpectColumnOrder<SkillData>();
    ExpectColumnOrder<DBSkillExtraData>("SkillExtraData");
    ExpectColumnOrder<AttackTimeData>();

    const auto s = RowOfPlaces<SkillData>();
    // The expected numbers are column positions: mana cost is column 55 and fury cost column 56,
    // so swapping the two would be noticed.
    EXPECT_THAT((std::vector{int(s.eSkillType()), int(s.eSkillSubType()), int(s.eSkillTargetType()),
                             int(s.eSkillItemJob()), int(s.eSkillAttackType()), int(s.eSkillControlType()),
                             s.m_BuffData_1()->id, s.m_BuffData_2()->id, int(s.eSkillUsageType()), int(s.areaType()),
                             s.GetSkillCost(EnergyPoolType::Mana), s.GetSkillCost(EnergyPoolType::Fury),
                             s.m_nBattlePower(), int(s.eAttributeType()), int(s.m_eWeaponType()), int(s.consume_elly)}),
                ElementsAre(2, 3, 4, 12, 15, 24, 31, 33, 36, 42, 55, 56, 57, 58, 60, 0));
    EXPECT_FLOAT_EQ(s.PVPMultiplier(), 0.03f);
    EXPECT_EQ(s.m_nIconIndex(), 105); // from model record 5, a hair colour
    EXPECT_EQ(s.m_strName(), "TEXT_ERROR");
}

TEST_F(SkillsTest, StagesReadTheirOwnColumns) {
    // Assigning the flat database row converts it into a SkillExtraData with three stages.
    const SkillExtraData stages = RowOfPlaces<DBSkillExtraData>("SkillExtraData");
    const auto fields = [](const AdditionalArrayData& s) {
        return std::vector{s.index, s.attack_count, s.attack_hit_rate, s.area_top, s.area_bottom, s.area_left,
                           s.area_right, s.hit_count, s.hit_tick, s.effect_group_id, s.area_type,
                           s.accrued_attack_count};
    };
    EXPECT_EQ(stages.skill_extra_id, 1);
    // The last value adds up the attack counts so far: 2, then 2 + 10 = 12, then 12 + 19 = 31. The
    // first stage has no effect group, so it reads 0 there, and the three area types follow one
    // another in columns 28 to 30.
    EXPECT_THAT(fields(stages.data_array[0]), ElementsAre(0, 2, 3, 4, 5, 6, 7, 8, 9, 0, 28, 2));
    EXPECT_THAT(fields(stages.data_array[1]), ElementsAre(1, 10, 11, 12, 13, 14, 15, 16, 17, 18, 29, 12));
    EXPECT_THAT(fields(stages.data_array[2]), ElementsAre(2, 19, 20, 21, 22, 23, 24, 25, 26, 27, 30, 31));

    // A default object has id -1 and zeroed stages, and any code that asks it for a stage index
    // still gets a valid one, 0.
    const SkillExtraData none;
    EXPECT_EQ(none.skill_extra_id, -1);
    for (const AdditionalArrayData& stage : none.data_array) EXPECT_THAT(fields(stage), Each(0));
    EXPECT_EQ(none.GetRectIndex(1), 0);
}

TEST(SkillStagesTest, AreaTypeAlsoContainsTheForcedHit) {
    // From 10000 up the hit is forced, and the remainder after dividing by 10000 is the type:
    // 20001 gives type 1, forced. A negative number keeps its sign in the remainder and is not
    // forced, so -10002 gives -2.
    for (const auto& [packed, type, forced] : {std::tuple(2, 2, false), {9999, 9999, false}, {10000, 0, true},
                                               {10002, 2, true}, {20001, 1, true}, {-10002, -2, false}}) {
        const AdditionalArrayData stage = SkillExtraData(DBSkillExtraData{.area_type_1 = packed}).data_array[1];
        EXPECT_EQ(stage.areaType(), eMonsterAttackType{type}) << packed;
        EXPECT_EQ(stage.forcedHit, forced) << packed;
    }
}

TEST(SkillStagesTest, AttackAfterTheLastStageUsesTheFirst) {
    const SkillExtraData stages = DBSkillExtraData{.attack_count_0 = 3, .attack_count_1 = 2, .attack_count_2 = 4};
    std::vector<int> indexes;
    // Attacks count from 1. With 3, 2 and 4 attacks the stages end at 3, 5 and 9, so attack 4 is
    // in stage 1, attack 6 in stage 2, and attack 10 is past the end and returns to stage 0.
    // Attack 0 also falls in the first stage.
    for (int attack = 0; attack <= 10; attack++) indexes.push_back(stages.GetRectIndex(attack));
    EXPECT_THAT(indexes, ElementsAre(0, 0, 0, 0, 1, 1, 2, 2, 2, 2, 0));
}

TEST(SkillDataTest, FlagsAndTargetsFollowTheirColumns) {
    std::vector<int> factions;
    for (uint8_t target = 0; target <= 5; target++)
        factions.push_back(int(SkillData{.skill_target_type = target}.GetTargetFactions()));
    // The mapping is not a plain shift: target 4 gives 4, while 3 and the unknown 5 give 0.
    EXPECT_THAT(factions, ElementsAre(1, 2, 3, 0, 4, 0));

    // Control 4 is neither immobile nor able to move or jump, so Immobile cannot be replaced by
    // the negation of CanMove.
    for (const auto& [control, expected] : {std::pair<uint8_t, std::tuple<bool, bool, bool>>(0, {true, false, false}),
                                            {1, {false, true, false}}, {2, {false, false, true}},
                                            {3, {false, true, true}}, {4, {false, false, false}}}) {
        const SkillData skill{.skill_control = control};
        EXPECT_EQ(std::tuple(skill.Immobile(), skill.CanMove(), skill.CanJump()), expected) << int(control);
    }
    // The sign decides the meaning: -4 is a taunt and does not count as having aggro, though
    // AbsAggro is 4 for both signs.
    for (const int aggro : {-4, 0, 4}) {
        const SkillData skill{.aggro = aggro};
        EXPECT_EQ(std::tuple(skill.IsTauntSkill(), skill.HasAggro(), skill.AbsAggro()),
                  std::tuple(aggro == -4, aggro == 4, aggro ? 4 : 0));
    }

    // These ids lie on either side of the boundary: pet skills start at 16000.
    const SkillData last{.skill_id = 15999, .skill_type = 3}, pets{.skill_id = 16000};
    EXPECT_FALSE(last.IsPetSkill());
    EXPECT_TRUE(pets.IsPetSkill());
    // Skills are ordered by id, and comparing with null gives -1, so null sorts last.
    EXPECT_THAT(
        (std::vector{last.CompareTo(&pets), last.CompareTo(&last), pets.CompareTo(&last), pets.CompareTo(nullptr)}),
        ElementsAre(-1, 0, 1, -1));
    // One matching type in the list is enough, and an empty list matches nothing.
    EXPECT_TRUE(last.IsTypeOrSkill({SkillType::HEAL, SkillType::BUFF}));
    EXPECT_FALSE(last.IsTypeOrSkill({SkillType::ACTIVE}) || last.IsTypeOrSkill({}));
}

TEST(SkillDataTest, EitherTheStagesOrTheAreaAreCopied) {
    const auto area = [](const SkillData& s) {
        return std::vector{s.skill_extra_id, s.area_top, s.area_bottom, s.area_left, s.area_right};
    };
    SkillData from{.area_top = 1, .area_bottom = 2, .area_left = 3, .area_right = 4}, to{.skill_extra_id = 9};
    // The source has no stages, so its area is copied and the target keeps its own skill_extra_id
    // of 9.
    from.CopyAreaTo(to);
    EXPECT_THAT(area(to), ElementsAre(9, 1, 2, 3, 4));
    // With stages present just the id is copied: the area_top of 6 does not reach the target,
    // which keeps 1.
    SkillData{.skill_extra_id = 5, .area_top = 6}.CopyAreaTo(to);
    EXPECT_THAT(area(to), ElementsAre(5, 1, 2, 3, 4));
}

TEST_F(SkillsTest, ChargeSkillReusesColumnsAndWrongUseIsLogged) {
    SkillData s = RowOfPlaces<SkillData>();
    // ChargeWeaponType reads this column, so it is given a weapon within the accepted range.
    // Further down 12 still passes, while 13 and -1 are logged.
    s.need_upgrade_exp = 11;
    // The skill is captured by reference, so calling this again after a change reads the new
    // columns.
    const auto values = [&] {
        return std::vector{s.ChargeSkillID(), s.ChargeTier(), s.ChargeSoundID(), int(s.ChargeJobBaseType()),
                           int(s.ChargeWeaponType()), s.ChargeAttackAnimationResource(), s.ChargeAttackEffectResource(),
                           s.ChargeLoopAnimationResource(), s.ChargeLoopEffectResource(), s.ChargeTime()};
    };
    const std::vector expected{53, 3, 9, 12, 11, 5, 6, 13, 28, 14};
    EXPECT_FALSE(s.IsValidChargeSkill());
    EXPECT_EQ(values(), expected);
    // Each of the ten getters logs one error but still returns its column, so the values are the
    // same as for a real charge skill. Taking the errors also empties the list, which the later
    // checks rely on.
    EXPECT_THAT(errors.Take(), AllOf(SizeIs(expected.size()),
                                     Each("Skill id 1 is not a charge skill. Check db or usage of this skill!")));

    s.skill_type = 6;
    EXPECT_TRUE(s.IsValidChargeSkill());
    EXPECT_EQ(values(), expected);
    // The charge time is stored in milliseconds, so 14 becomes 0.014 seconds.
    EXPECT_FLOAT_EQ(s.ChargeTimeSec(), 0.014f);
    // With no next skill, ChargeSkillID falls back to the skill's own id, 1.
    s.next_upgrade_skill = 0;
    s.need_upgrade_exp = 12;
    EXPECT_EQ(s.ChargeSkillID(), 1);
    EXPECT_EQ(s.ChargeWeaponType(), WeaponType::Gun);
    EXPECT_THAT(errors.Take(), IsEmpty());

    // A weapon just outside the range is logged but returned unchanged, not replaced by a default.
    for (const int16_t weapon : {int16_t{13}, int16_t{-1}}) {
        s.need_upgrade_exp = weapon;
        EXPECT_EQ(s.ChargeWeaponType(), WeaponType{weapon});
        EXPECT_THAT(errors.Take(), ElementsAre("skill id 1 has wrong charge weapon tpye."));
    }
    // Job 12 was valid above, while 13 is too high and 0 too low. Asking for validity logs
    // nothing, so the single error comes from ChargeJobBaseType, which answers ALL for job 0.
    s.item_job = 13;
    EXPECT_FALSE(s.IsValidChargeSkill());
    s.item_job = 0;
    EXPECT_FALSE(s.IsValidChargeSkill());
    EXPECT_EQ(s.ChargeJobBaseType(), JobBaseType::ALL);
    EXPECT_THAT(errors.Take(), ElementsAre("Skill id 1 is not a job skill. Check db or usage of this skill!"));
}

TEST_F(SkillsTest, StagedSkillIsLinkedToItsRelatedRows) {
    // This is a copy, so changing skill_extra_id below leaves the table's row as it is.
    SkillData bolt = *skills->GetData_SkillData(11002);
    EXPECT_EQ(bolt.m_strName(), "Fire Bolt");
    EXPECT_EQ(bolt.m_nIconIndex(), 22);
    EXPECT_EQ(bolt.m_BuffData_1()->name, "Poison");
    // A buff that is not found is an object marked isError, not null, so it can be dereferenced.
    EXPECT_TRUE(bolt.m_BuffData_2()->isError);
    EXPECT_THAT((std::vector{bolt.isForcedHit(3), bolt.isForcedHit(4), bolt.isForcedHit(5)}),
                ElementsAre(false, true, false));
    // Neither 0 nor 99 leads to a row of stages, and without stages no attack is forced, not even
    // the fourth.
    for (const int withoutStages : {0, 99}) {
        bolt.skill_extra_id = withoutStages;
        EXPECT_FALSE(bolt.isForcedHit(4));
    }
}

TEST_F(SkillsTest, SkillsAreFoundByIdAndByLevel) {
    int missed = 0;
    EXPECT_TRUE(skills->GetData_SkillData(11001, [&] { missed++; }));
    EXPECT_FALSE(skills->GetData_SkillData(1, [&] { missed++; }));
    // The callback ran for the missing id alone.
    EXPECT_EQ(missed, 1);

    std::vector<int> ids;
    // Levels count from 1, where the skill itself is found, and lower levels give null. Level 3 is
    // 13003, so the id of a level cannot be worked out by adding a fixed step.
    for (int level = -1; level <= 3; level++) {
        const SkillData* skill = skills->GetSkillData(11001, level);
        ids.push_back(skill ? skill->skill_id : 0);
    }
    EXPECT_THAT(ids, ElementsAre(0, 0, 11001, 11011, 13003));
}

TEST_F(SkillsTest, RangeIsThatOfTheFarthestStage) {
    Change(skills, "UPDATE SkillData SET skill_extra_id = 99 WHERE skill_id = 11011");
    EXPECT_EQ(skills->GetSkillRange(11001), 180);
    EXPECT_EQ(skills->GetSkillRange(11002), 400);
    EXPECT_EQ(skills->GetSkillRange(11011), 200) << "the skill's own range, as its stages are missing";
    // A skill that does not exist has a range of 1, not 0.
    EXPECT_EQ(skills->GetSkillRange(1), 1);
}

TEST_F(SkillsTest, SkillEventsKeepTheTableOrder) {
    const auto times = OrvaneDataManager::attackTimeDataManager;
    // The old rows are deleted, so skill 11001 has no group afterwards. The two rows of skill 20
    // are inserted with another skill's row between them and with neither ids nor times ascending.
    ChangeClientDB(times, R"(
        DELETE FROM AttackTimeData;
        INSERT INTO AttackTimeData VALUES (3, 20, 4, 350), (2, 10, 1, 100), (1, 20, 3, 100))");
    EXPECT_FALSE(times->GetAttackTimeDataGroup(11001));
    // The group is copied so that Add and Remove do not alter the one in the manager.
    AttackTimeDataGroup group = *times->GetAttackTimeDataGroup(20);
    // The list is copied too, because the loop below empties the group's own list while still
    // using these pointers.
    const auto events = group.attackTimeDataList;
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0]->eEventType(), AttackEventType::AttackContinue);
    EXPECT_EQ(events[1]->eEventType(), AttackEventType::CheckAndDoHit);

    const AttackTimeData* other = times->GetAttackTimeDataGroup(10)->attackTimeDataList.at(0);
    group.Add(other);
    for (const AttackTimeData* event : {events[0], other, events[1]}) group.Remove(event);
    // Neither adding another skill's event nor removing the last one changes the id. Only an event
    // added to an empty group sets it, as the next step shows.
    EXPECT_EQ(group.skill_id, 20);
    group.Add(other);
    EXPECT_EQ(group.skill_id, 10);
}

TEST(AttackTimeDataTest, RowReadsBackFromCsv) {
    const AttackTimeData row{1, 20, 3, 400};
    std::vector<ReadableCommand> commands = row.ReadByCsv();
    ASSERT_EQ(commands.size(), 4u);
    // Each value travels as text and is put into the member that matches its command's type, as a
    // reader of a CSV file would do. The target row starts zeroed, so the final columns must come
    // from the commands.
    for (size_t i = 0; i < commands.size(); i++) {
        EXPECT_EQ(commands[i].name, row.GetFieldNames()[i]);
        const int value = std::stoi(row.GetColumns()[i]);
        if (commands[i].type == ReadableCommand::Type::Byte) commands[i].valueByte = static_cast<uint8_t>(value);
        else commands[i].valueInt = value;
    }
    AttackTimeData read{};
    read.ApplyReadableCommand(commands);
    EXPECT_THAT(read.GetColumns(), ElementsAre("1", "20", "3", "400"));
}

} // namespace
