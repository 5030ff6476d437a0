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
