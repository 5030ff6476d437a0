/*
 * Finds ids in the sample world's tables that point to rows which do not exist. A list describes
 * which values of one table must appear as keys of another, and the test turns each entry into one
 * query per value on a data base in memory. A new link between tables needs just a new line in the
 * list. The checks are not fatal, so one run names all broken links.
 */
#include "data/db/SQLDataBase.h"
#include "sample/server/SampleData.h"

#include <gmock/gmock.h>

namespace {

/// Values of one table that name rows of another. Both sides are SQL; 0 and below name nothing.
struct Reference {
    // Each part between commas gets a query of its own and may be an SQL expression:
    // Stage*100+Map_Group makes 304 of stage 3 and group 4.
    std::string table, values; // several by commas
    std::string target, key;
    // The default is true for each row, so an entry without a condition checks the whole table.
    std::string where = "1";
};

// A column whose meaning depends on another has one entry per meaning. The option_id of
// ItemRandOptionData names a row of its own table where option_fix is 1, and a row of OptionData
// where it is another number.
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
    {"MapInfoData", "lid", "Texts", "id"},
    {"MapInfoData", "return_map_index", "MapInfoData", "Map"},
    {"WORLD_MAP_GROUP", "Lid", "Texts", "id"},
    {"WORLD_MAP_GROUP", "Stage*100+Map_Group, Map_Index", "MapInfoData", "Map"},
    {"MapThemeData", "map_id", "MapInfoData", "Map"},
    {"LayerTileData", "mapIndex", "MapInfoData", "Map"},
    {"PortalListData", "map_index, target_map_index", "MapInfoData", "Map"},
    {"PortalListData", "portal_name_id", "Texts", "id"},
    {"EVENTPORTAL", "StageID*100+MapGroupID", "MapInfoData", "Map"},
    {"MAPEVENT", "StageID*100+MapGroupID", "MapInfoData", "Map"},
    {"MAPEVENT", "EventTypeID", "EVENTPORTAL", "No", "EventType IN (3, 13)"},

    // Monsters and dungeons
    {"MonsterData", "name_id", "Texts", "id"},
    {"MonsterData", "global_mob_id", "GlobalMobData", "No"},
    {"MonsterData", "ai_id, boss_ai_id", "MonsterAIData", "ai_id"},
    {"MonsterData", "passive_option_id1, passive_option_id2", "BuffData", "buff_id"},
    {"MonsterData", "sound_group_id", "SoundConditionData", "m_nSoundCondition"},
    {"MonsterAIData", "skill_id_1, skill_id_2, skill_id_3, skill_id_4", "MonsterSkillData", "mskill_id"},
    {"MonsterAIData", "normal_effect_group_id", "EffectGroupData", "group_id"},
    {"MonsterSkillData", "effect_group_id", "EffectGroupData", "group_id"},
    {"MOBARRANGE", "StageID*100+MapGroupID", "MapInfoData", "Map"},
    {"MOBARRANGE", "MobID", "MonsterData", "monster_id"},
    {"MonsterBookData", "monster_id", "MonsterData", "monster_id"},
    {"MonsterBookData", "map_index, map_type", "MapInfoData", "Map"},
    {"InfiniteSpawnData", "mob_id", "MonsterData", "monster_id"},
    {"HealthData", "DescID", "Texts", "id"},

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
    // Text ids may come from either table, so the entries use this view as one target for both. It
    // must exist before the first query.
    db.ExecQuery("CREATE VIEW Texts AS SELECT id FROM LanguageData UNION SELECT id FROM ScenarioData");
    for (const Reference& each : references)
        for (const std::string& value : SQLHelper::SplitNames(each.values))
            EXPECT_THAT(db.SelectSQLInt("SELECT " + value + " FROM " + each.table + " WHERE (" + each.where + ") AND " +
                                        value + " > 0 EXCEPT SELECT " + each.key + " FROM " + each.target),
                        testing::IsEmpty())
                << each.table << "." << value << " names what " << each.target << " lacks";
}

} // namespace
