#include "data/db/SQLDataBase.h"
#include "sample/server/SampleData.h"

#include <gmock/gmock.h>

namespace {

/// Values of one table that name rows of another. Both sides are SQL; 0 and below name nothing.
struct Reference {
    std::string table, values; // several by commas
    std::string target, key;
    std::string where = "1";
};

const Reference references[] = {
    // Items, options, shops and crafting
    {"OptionData", "desc_id", "Texts", "id"},
    {"OptionData", "option_default_value", "OptionData", "option_id", "option_type = 51"},
    {"ItemRandOptionData", "option_id", "OptionData", "option_id", "option_fix <> 1"},
    {"ItemRandOptionData", "option_id", "ItemRandOptionData", "item_rand_option_id", "option_fix = 1"},
    {"SetTableData", "set_name_id", "Texts", "id"},
    {"SetTableData", "set_option_index", "OptionData", "option_id"},

    // Events and collections

    // Maps

    // Monsters and dungeons

    // Skills, buffs and jobs

    // Pets

    // Quests, NPCs and titles
    {"MailContentsData", "lid", "Texts", "id"},

    // Guilds and houses

    // Sounds and social motions
};

TEST(ReferencesTest, EveryReferenceOfTheSampleWorldResolves) {
    const SQLDataBase db(SQLDataBaseType::MEMORY, "");
    SampleData::AddTables(db, "EN");
    db.ExecQuery("CREATE VIEW Texts AS SELECT id FROM LanguageData UNION SELECT id FROM ScenarioData");
    for (const Reference& each : references)
        for (const std::string& value : SQLHelper::SplitNames(each.values))
            EXPECT_THAT(db.SelectSQLInt("SELECT " + value + " FROM " + each.table + " WHERE (" + each.where + ") AND " +
                                        value + " > 0 EXCEPT SELECT " + each.key + " FROM " + each.target),
                        testing::IsEmpty())
                << each.table << "." << value << " names what " << each.target << " lacks";
}

} // namespace
