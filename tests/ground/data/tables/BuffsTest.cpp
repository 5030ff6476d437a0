/*
 * Tests how rows of the buff, effect group, set and random option tables turn into the objects
 * that callers read. The first tests build BuffGameData by hand, from a made-up row or by setting
 * single fields, so they check the conversion alone. The later ones go through the shared managers
 * and their sample tables, and use Change to run SQL and then look at the new state. A test that
 * meets text keys without a text allows the "no text" error before its first lookup.
 */
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

#include <thread>

using testing::ElementsAre, testing::IsEmpty;

namespace {

using BuffsTest = ChangedWorld;
constexpr auto buffs = OrvaneDataManager::buffDataManager;

TEST_F(BuffsTest, EveryColumnReachesItsField) {
    // The name and description columns hold plain column places, which are no text keys, so both
    // lookups fail and give TEXT_ERROR.
    AllowError("no text");
    ExpectColumnOrder<BuffData>();
    ExpectColumnOrder<EffectGroupData>();

    // Each column of this row holds its own place in the table, so a field that is read from the
    // wrong column shows up below as a wrong number.
    BuffData row = RowOfPlaces<BuffData>();
    const BuffGameData b(row);
    EXPECT_THAT((std::vector<int>{b.id, b.buff_group, int(b.eBuffType), b.effect_position_group, int(b.eBuffPosType),
                                  int(b.eBuffOptionType), b.value1, b.value2, b.value_unit, b.duration,
                                  int(b.eBuffSysType), int(b.eBuffSaveType), b.soundId}),
                ElementsAre(1, 5, 6, 8, 14, 15, 16, 17, 18, 20, 21, 22, 23));
    EXPECT_THAT((std::vector{b.name, b.desc, b.effect_icon, b.start_effect, b.loop_effect, b.end_effect}),
                ElementsAre("TEXT_ERROR", "TEXT_ERROR", "7", "11", "12", "13"));
    // The flag columns hold their places here, and place 1 already belongs to the id, so neither
    // flag is set although both columns are nonzero.
    EXPECT_FALSE(b.isError || b.isOverlapEffect || b.isShareEffect) << "only the value 1 sets a flag";
    // value1 is 16 in this row. The check at the end of this block sets it to 0 and the buff no
    // longer counts as an increase.
    EXPECT_TRUE(b.isIncrease);

    row.effect_display_overlap_flg = 1;
    EXPECT_TRUE(BuffGameData(row).isOverlapEffect && !BuffGameData(row).isShareEffect);
    // The swap moves the 1 to the other flag, so mixing up the two columns would fail here or in
    // the check before.
    std::swap(row.effect_display_overlap_flg, row.effect_share_flg);
    EXPECT_TRUE(!BuffGameData(row).isOverlapEffect && BuffGameData(row).isShareEffect);
    row.value1 = 0;
    EXPECT_FALSE(BuffGameData(row).isIncrease);

    // Places 2 to 5 become enum values, and the three columns from 7 on are joined into one
    // vector.
    const auto e = RowOfPlaces<EffectGroupData>();
    EXPECT_THAT(
        (std::vector{int(e.eCreate_type()), int(e.ePosition_type()), int(e.eRotate_type()), int(e.eStart_type())}),
        ElementsAre(2, 3, 4, 5));
    EXPECT_EQ(e.offset(), (Vector3{7, 8, 9}));
}

TEST_F(BuffsTest, InvalidNameColoursAreBlack) {
    AllowError("no text");
    constexpr Color32 black{0, 0, 0, 255};
    // The text before the first slash is the inner colour, the next part the outline, and a third
    // part is ignored. A half without exactly three numbers turns black silently, as "10,20" does.
    // A half that has three parts but holds 256, -2 or "red" turns black too and logs one error,
    // so the last case logs two.
    const struct {
        const char* text;
        Color32 inLine, outLine;
        size_t errors = 0;
    } cases[] = {
        {"", black, black},
        {"255,200,0/4, 5, 6", {255, 200, 0}, {4, 5, 6}},
        {"255,200,0", {255, 200, 0}, black},
        {"10,20/1,2,3", black, {1, 2, 3}},
        {"/1,2,3/4,5,6", black, {1, 2, 3}},
        {"1,2,3/1,2,3,4", {1, 2, 3}, black},
        {"1,2,256/7,8,9", black, {7, 8, 9}, 1},
        {"1,-2,3/red,,", black, black, 2},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.text);
        const BuffGameData buff(BuffData{.name_color = each.text});
        EXPECT_EQ(buff.inLineColor32(), each.inLine);
        EXPECT_EQ(buff.outLineColor32(), each.outLine);
        EXPECT_EQ(errors.Take().size(), each.errors);
    }
}

TEST_F(BuffsTest, ValuesShowAsAmountsOrPercentages) {
    // Unit 0 shows the plain amount with thousands separators. Units 1 and 2 count tenths of a
    // percent, so 155 becomes 15.5%. DMG_PER_ASP also divides by ten but adds separators and a
    // second decimal, so 12345 becomes 1,234.50%. The absolute value of -32768 does not fit in
    // int16_t, so the sign has to be dropped in a wider type.
    const struct {
        int16_t value;
        uint8_t unit;
        OptionType option;
        bool abs;
        const char* text;
    } cases[] = {
        {155, 1, OptionType::STR, false, "15.5%"},      {-30, 2, OptionType::STR, true, "3.0%"},
        {-30, 1, OptionType::STR, false, "-3.0%"},      {12345, 1, OptionType::STR, false, "1234.5%"},
        {12000, 0, OptionType::STR, false, "12,000"},   {-32768, 0, OptionType::STR, true, "32,768"},
        {-7, 0, OptionType::DMG_PER_ASP, false, "-7"},  {12345, 1, OptionType::DMG_PER_ASP, false, "1,234.50%"},
    };
    for (const auto& each : cases) {
        BuffGameData buff;
        buff.value1 = each.value;
        buff.value_unit = each.unit;
        buff.eBuffOptionType = each.option;
        EXPECT_EQ(buff.GetValueString(each.abs), each.text);
    }
}

TEST_F(BuffsTest, DescriptionContainsTheValueOrIsShownUnchanged) {
    // This is a copy, so replacing its description below leaves the manager's own buff as it was.
    BuffGameData poison = *buffs->GetBuffDatas(12002);
    EXPECT_EQ(poison.name, "Poison");
    EXPECT_EQ(poison.GetFormatValueString(true), "Takes 5 damage every second.");
    // A description that cannot be formatted comes back as it is. The cases ask for a second
    // argument that is not there, leave a brace unbalanced, use printf signs that must stay plain
    // text, and demand a huge field width.
    for (const char* broken : {"{0} and {1}", "{0", "}", "%s %n", "{0,999999999}"}) {
        poison.desc = broken;
        EXPECT_EQ(poison.GetFormatValueString(false), broken);
    }
}

TEST_F(BuffsTest, WorkersGetTheSamePlaceholdersForUnknownBuffs) {
    std::vector<const BuffGameData*> found[4];
    {
        // The threads join when this vector is destroyed at the end of the block, so the lists are
        // complete before they are compared. Each worker fills a list of its own and needs no lock
        // for it.
        std::vector<std::jthread> workers;
        for (auto& own : found)
            workers.emplace_back([&own] {
                for (int id = 1; id <= 500; id++) own.push_back(buffs->GetBuffDatas(id));
            });
    }
    // The lists hold pointers, so this demands the very same object for each id, not just equal
    // ones. Two workers creating separate placeholders for one id would fail here.
    for (const auto& own : found) EXPECT_EQ(own, found[0]);
    // Ids start at 1, so index 6 holds id 7. The reference is kept on purpose and read again after
    // the table has changed.
    const BuffGameData& seventh = *found[0][6];
    EXPECT_TRUE(seventh.isError);
    EXPECT_EQ(seventh.id, 7);
    EXPECT_EQ(seventh.desc, "");
    EXPECT_EQ(seventh.inLineColor, (Color32{0, 0, 0, 0}));

    Change(buffs, "UPDATE BuffData SET buff_id = 7 WHERE buff_id = 12001");
    EXPECT_EQ(buffs->GetBuffDatas(7)->name, "Courage") << "a row that is added later replaces the placeholder";
    // The replaced placeholder must stay alive, because callers may still hold a pointer to it.
    EXPECT_EQ(seventh.id, 7);
}

TEST_F(BuffsTest, SetsAndRandomOptionsAreGroupedInTableOrder) {
    AllowError("no text");
    // The rows of set 2 and of option group 5 are split up by other rows, so grouping cannot rely
    // on neighbours. Set 3 uses the name key 1, which has no text.
    Change(buffs, R"(
        DELETE FROM SetTableData; DELETE FROM ItemRandOptionData;
        INSERT INTO SetTableData VALUES (2, 105201, 0, 3, 1501, 0), (1, 105202, 0, 2, 1502, 0),
            (2, 105202, 0, 2, 1503, 0), (2, 105201, 0, 2, 1504, 0), (3, 1, 0, 2, 1501, 0);
        INSERT INTO ItemRandOptionData VALUES (5, 1503, 0), (4, 1502, 0), (5, 1501, 0))");

    EXPECT_EQ(buffs->GetSetTableData(2).size(), 3u);
    // Two rows of set 2 ask for 2 pieces, with options 1503 and 1504. The first in the table wins.
    EXPECT_EQ(buffs->GetSetTableData(2, 2)->set_option_index, 1503);
    EXPECT_EQ(buffs->GetSetTableData(2, 3)->set_name, "Courage");
    EXPECT_EQ(buffs->GetSetTableData(3, 2)->set_name, "TEXT_ERROR");
    EXPECT_FALSE(buffs->GetSetTableData(2, 4));
    EXPECT_FALSE(buffs->GetSetTableData(9, 2));
    // Set 2 also has a row named "Poison", but its first row is "Courage", so only set 1 matches.
    EXPECT_THAT(buffs->GetSetTableData("ois"), ElementsAre(buffs->GetSetTableData(1, 2)))
        << "searches only the first row of each set";
    // Set 3 shows TEXT_ERROR as its name, yet a search must not find that fallback.
    EXPECT_THAT(buffs->GetSetTableData("ERROR"), IsEmpty());

    const auto group = buffs->GetItemRandOptionGroup(5);
    ASSERT_EQ(group.size(), 2u);
    // Table order is kept, so 1503 comes before 1501.
    EXPECT_EQ(group[0].option_id, 1503);
    EXPECT_EQ(group[1].option_id, 1501);
    EXPECT_FALSE(buffs->GetOptionData(1501)->isError);
    EXPECT_FALSE(buffs->GetHealthData().empty());
}

TEST_F(BuffsTest, EffectGroupCollectsItsRowsFromAnywhereInTheTable) {
    std::vector<std::string> names;
    for (const EffectGroupData& row : EffectGroupDataManager::Instance()->GetEffectGroupList(1))
        names.push_back(row.resource_name);
    EXPECT_THAT(names, ElementsAre("blade_glow", "slash_arc"));
    EXPECT_TRUE(EffectGroupDataManager::Instance()->GetEffectGroupList(99).empty());
}

} // namespace
