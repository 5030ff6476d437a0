#include "engine/Format.h"
#include "engine/bundles/BundleFile.h"
#include "engine/device/AppFolders.h"
#include "ground/data/bundles/AssetBundleGroupName.h"
#include "ground/data/db/SQLDataBase.h"
#include "ground/data/tables/sets/JobType.h"
#include "sample/files/SampleData.h"

#include <gmock/gmock.h>

namespace {

/// Columns of one table that refer to rows of another. All members are SQL; values of 0 and below refer to nothing.
struct Reference {
    std::string table, values; // comma-separated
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
    {"ItemData", "name_id, description_id", "Texts", "id"},
    {"ItemData", "puzzle_group_id", "PuzzleData", "puzzle_group"},
    {"ItemData", "puzzle_group_id", "OptionData", "option_id"},
    {"ItemData", "puzzle_prob_id1, puzzle_prob_id2, puzzle_prob_id3", "ItemProbTableData", "id"},
    {"ItemData", "item_rand_option_id", "ItemRandOptionData", "item_rand_option_id"},
    {"ItemData", "item_upgrade_id", "ItemData", "item_id", "item_type <> 30"},
    {"ItemData", "item_upgrade_id", "BoxDropData", "id", "item_type = 30"},
    {"ItemData", "item_upgrade_consume_id", "MakeData", "make_id"},
    {"ItemData", "set_table_id", "SetTableData", "set_id"},
    {"ItemData", "drop_map_index1, drop_map_index2, drop_map_index3, drop_map_index4, drop_map_index5", "Places",
     "Map"},
    {"ItemData", "item_id", "GlobalMobData", "No",
     "item_type <= 13 OR item_type IN (23, 24, 25, 26, 32, 47, 50)"}, // or the item would be invisible
    {"ItemData", "item_value_min", "TitleData", "title_id", "item_type = 35"},
    {"ItemData", "item_value_min", "NewSocialMotionData", "id", "item_type = 36"},
    {"ItemData", "item_value_min", "PortalListData", "id", "item_type = 77"},
    {"ItemData", "item_value_min", "CashShopData", "id", "item_type = 81"},
    {"ItemData", "item_value_min", "GuildCropsData", "id", "item_type = 64"},
    {"ItemData", "item_value_max", "BuffData", "buff_id", "item_type IN (38, 69)"},
    {"ItemData", "book_category, book_set_id", "Texts", "id"},
    {"PuzzleData", "puzzle_icon", "ItemData", "item_id"},
    {"PuzzleData", "puzzle_name_id", "Texts", "id"},
    {"PuzzleData", "option_index_1, option_index_2, option_index_3", "OptionData", "option_id"},
    {"BoxDropData", "lid", "Texts", "id"},
    {"CashShopData", "desc_id, goods_explain_id", "Texts", "id"},
    {"CashShopData", "drop_list_id", "ItemData", "item_id", "goods_type IN (14, 18)"},
    {"CashShopData", "drop_list_id", "ItemData", "item_id", "goods_type IN (19, 20, 40)"},
    {"CashShopData", "drop_list_id", "PetBookData", "pet_id", "goods_type = 41"},
    {"CashShopData", "drop_list_id", "FurniData", "furni_id", "goods_type = 42"},
    {"CashShopData", "drop_list_id", "BuffData", "buff_id", "goods_type = 8"},
    {"CashShopData", "drop_list_id", "NewSocialMotionData", "id", "goods_type = 16"},
    {"CashShopData", "realcash_goods_guroup_id", "RealCashGoods", "group_id"},
    {"RealCashGoods", "goods_id", "ItemData", "item_id", "goods_type = 2"},
    {"RealCashGoods", "goods_id", "PetBookData", "pet_id", "goods_type = 4"},
    {"RealCashGoods", "everyday_group_id", "RealCashGoods", "everyday_goods_group_id"},
    {"ItemShopData", "npc_id", "NpcData", "No"},
    {"ItemShopData", "npc_id", "MAPEVENT WHERE EventType = 1", "EventTypeID"},
    {"ItemShopData", "item_id", "ItemData", "item_id"},
    {"ItemShopData", "detail_desc_id", "Texts", "id"},
    {"MakeData", "make_name_id", "Texts", "id"},
    {"MakeData", "npc_id", "NpcData", "No", "make_type = 0"},
    {"MakeData", "npc_id", "MapInfoData", "Map", "make_type = 8"},
    {"MakeData", "object_id", "ItemData", "item_id", "object_type = 2"},
    {"MakeData", "item_id_0", "ItemData", "item_id", "package_type_0 IN (0, 2)"},
    {"MakeData", "item_id_1", "ItemData", "item_id", "package_type_1 IN (0, 2)"},
    {"MakeData", "item_id_2", "ItemData", "item_id", "package_type_2 IN (0, 2)"},
    {"MakeData", "item_id_3", "ItemData", "item_id", "package_type_3 IN (0, 2)"},
    {"MakeData", "item_id_4", "ItemData", "item_id", "package_type_4 IN (0, 2)"},
    {"MakeData",
     "item_id_0*(package_type_0=1), item_id_1*(package_type_1=1), item_id_2*(package_type_2=1), "
     "item_id_3*(package_type_3=1), item_id_4*(package_type_4=1)",
     "MakeData WHERE make_type = 5", "quest_complete_id"},

    // Events and collections
    {"LoginBonusData", "lid", "Texts", "id"},
    {"LoginBonusData", "gift", "ItemData", "item_id", "gift_type = 2"},
    {"ConnectRewardData", "reward_id", "ItemData", "item_id", "reward_type = 2"},
    {"AchieveData", "name_id", "Texts", "id"},
    {"AchieveData", "gift", "ItemData", "item_id", "gift_type = 2"},
    {"AccountBoradData", "desc_id", "Texts", "id"},
    {"AccountBoradData", "need_id1, need_id2", "AccountBoradData", "id"},
    {"BinggoPanData", "collect_id", "ItemData", "item_id", "collect_type = 2"},
    {"BinggoPanData", "reward_id", "ItemData", "item_id", "reward_type = 2"},
    {"CollectData", "collect_name_id", "Texts", "id"},
    {"CollectData", "collect_map_index, behemoth_map_index", "MapInfoData", "Map"},
    {"CollectData", "need_collect_item, get_drop_id, get_drop_id1", "ItemData", "item_id"},
    {"CostumeBookRewardData", "item_id", "ItemData", "item_id", "item_type = 2"},
    {"LikeSeasonData", "rank_desc_id", "Texts", "id"},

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
    {"MAPEVENT", "No+1000000", "Texts", "id", "EventType = 3"},
    {"MAPEVENT", "ObjectImage", "GlobalMobData", "No"},
    {"MAPEVENT", "EventTypeID", "CollectData", "collect_id", "EventType = 7"},
    {"MAPEVENT", "EventTypeID", "SoundConditionData", "m_nSoundCondition", "EventType = 9"},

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
    {"MonsterBookData", "need_item_id", "ItemData", "item_id"},
    {"MonsterBookData", "map_index, map_type", "MapInfoData", "Map"},
    {"InfiniteSpawnData", "mob_id", "MonsterData", "monster_id"},
    {"InfiniteSpawnData", "floor_seq", "InfiniteTowerData", "floor_seq", "floor_seq <> 9999"}, // the prologue
    {"InfiniteTowerData", "floor_seq", "InfiniteSpawnData", "floor_seq"},
    {"InfiniteTowerData", "inifinity_name_id", "Texts", "id"},
    {"InfiniteTowerData", "map_index", "MapInfoData", "Map"},
    {"InfiniteTowerData", "boss_index", "MonsterData", "monster_id"},
    {"InfiniteTowerData", "gift*(gift_type=2), gift_2*(gift_type_2=2)", "ItemData", "item_id"},
    {"DungeonData", "name_id, desc_id", "Texts", "id"},
    {"DungeonData", "map_index", "MapInfoData", "Map"},
    {"DungeonData", "drop_list_id", "MapInfoData", "Map"},
    {"DungeonData", "primary_reward_list", "MakeData WHERE make_type = 7", "make_id"},
    {"DungeonData", "next_dungeon_id", "DungeonData", "dungeon_id"},
    {"DungeonData", "event_drop_item_id", "ItemData", "item_id"},
    {"HealthData", "DescID", "Texts", "id"},

    // Skills, buffs and jobs
    {"BuffData", "name_id, desc_id", "Texts", "id"},
    {"BuffData", "sound_id", "SoundConditionData", "m_nSoundCondition"},
    {"SkillData", "name_id", "Texts", "id"},
    {"SkillData", "description_id", "Texts", "id", "skill_type <> 6"},
    {"SkillData", "resource", "GlobalMobData", "No"},
    {"SkillData", "effect_group_id", "EffectGroupData", "group_id"},
    {"SkillData", "sound_id", "SoundConditionData", "m_nSoundCondition"},
    {"SkillData", "skill_buff_id1, skill_buff_id2", "BuffData", "buff_id", "skill_type <> 1"},
    {"SkillData", "skill_buff_id1", "OptionData", "option_id", "skill_type = 1"},
    {"SkillData", "skill_extra_id", "SkillExtraData", "skill_extra_id"},
    {"SkillData", "next_upgrade_skill", "SkillData", "skill_id"},
    {"SkillData", "description_id", "SoundConditionData", "m_nSoundCondition", "skill_type = 6"},
    {"SkillData", "skill_level", "GlobalMobData", "No", "skill_type = 6"},
    {"SkillData", "need_mp", "EffectGroupData", "group_id", "skill_type = 6"},
    {"SkillExtraData", "effect_group_id1, effect_group_id2", "EffectGroupData", "group_id"},
    {"AttackTimeData", "skill_id", "SkillData", "skill_id"},
    {"SkillData", "skill_id", "AttackTimeData WHERE event_type IN (2, 3)", "skill_id",
     "total_attack_count > 0 AND skill_id <> 11233"}, // or damage would show late; 11233 is channelled
    {"AttackEnchant", "buff_id1, buff_id2", "BuffData", "buff_id"},
    {"JobBaseData", "base_costume_top, base_costume_bottoms, base_costume_hat", "GlobalMobData", "No"},
    {"JobBaseData", "base_weapon, base_armor, base_item_1, base_item_2, base_item_3", "ItemData", "item_id"},
    {"JobBaseData", "fever_buff1, fever_buff2", "BuffData", "buff_id"},
    {"JobBaseData", "job", "CharStatusData", "job"},
    {"JobBaseData", "job", "CharacteristicData", "job"},
    {"CharacteristicData", "name_id, desc_id", "Texts", "id"},
    {"CharacteristicData", "option_id", "SkillData", "skill_id", "apply_flag >= 2"},
    {"CharacteristicData", "option_id", "OptionData", "option_id", "apply_flag < 2"},

    // Pets
    {"PetBookData", "pet_name_id", "Texts", "id"},
    {"PetBookData", "pet_grade", "PetGradeData", "id"},
    {"PetBookData", "monster_id", "GlobalMobData", "No"},
    {"PetBookData", "skill_id", "SkillData", "skill_id"},
    {"PetBookData", "option_index1, option_index2", "OptionData", "option_id"},
    {"PetBookData", "next_combo_option", "BuffData", "buff_id"},
    {"PetBookData", "upgrade_pet_id", "PetBookData", "pet_id"},
    {"PetBookData", "evolve_pet_id1, evolve_pet_id2, evolve_pet_id3, evolve_pet_id4, evolve_pet_id5", "PetBookData",
     "pet_id"},
    {"PetBookData", "pet_exp_id", "PetExpData", "pet_group_id"},
    {"PetBookData", "set_table_id", "SetTableData", "set_id"},
    {"PetBookData", "effect_group_id", "EffectGroupData", "group_id"},
    {"PetBookData", "sound_group_id", "SoundConditionData", "m_nSoundCondition"},
    {"PetBookData", "drop_map_index1, drop_map_index2, drop_map_index3, drop_map_index4, drop_map_index5",
     "MapInfoData", "Map"},

    // Quests, NPCs and titles
    {"MailContentsData", "lid", "Texts", "id"},
    {"QuestData", "chapter_id, name_id, quest_desc_id, quest_complete_desc_id_01, quest_complete_desc_id_02", "Texts",
     "id"},
    {"QuestData", "request_map_index, quest_progress_map_index, quest_progress_map_index_02, complete_map_index",
     "MapInfoData", "Map"},
    {"QuestData", "request_npc_id", "NpcData", "No"},
    {"QuestData", "complete_npc_id", "NpcData", "No", "quest_type NOT IN (4, 5)"},
    {"QuestData", "complete_npc_id", "MAPEVENT WHERE EventType = 3", "No", "quest_type IN (4, 5)"},
    {"QuestData", "request_desc_start_id, progress_desc_id, complete_desc_start_id", "NpcTalkData", "No",
     "quest_type <> 13"},
    {"QuestData", "quest_complete_type_id_01", "MonsterData", "monster_id", "quest_complete_type_01 IN (1, 2)"},
    {"QuestData", "quest_complete_type_id_02", "MonsterData", "monster_id", "quest_complete_type_02 IN (1, 2)"},
    {"QuestData", "next_quest_id", "QuestData", "quest_id"},
    {"QuestData", "reward_id_1*(reward_type_1=2), reward_id_2*(reward_type_2=2), reward_id_3*(reward_type_3=2)",
     "ItemData", "item_id"},
    {"NpcData", "BaseTalkID, MainTalkID, QuestTalkID, TypeID1, TypeID2, TypeID3, TypeID4", "NpcTalkData", "No"},
    {"NpcData", "sound_id", "SoundConditionData", "m_nSoundCondition"},
    {"NpcTalkData", "NpcName_id, Message_id", "Texts", "id"},
    {"NpcTalkData", "EventTypeID1", "NpcTalkData", "No"},
    {"MAPEVENT", "EventTypeID", "NpcData", "No", "EventType = 1"},
    {"TitleData", "title_name_id, title_desc_id", "Texts", "id"},
    {"TitleData", "title_option_type1, title_option_type2, title_option_type3", "OptionData", "option_id"},

    // Guilds and houses
    {"GuildAttendanceRewardData", "gift", "ItemData", "item_id", "gift_type = 2"},
    {"GuildDonateRewardData", "gift", "ItemData", "item_id", "gift_type = 2"},
    {"GuildSkillData", "name_id", "Texts", "id"},
    {"GuildSkillData", "pre_guild_skill_id, next_guild_skill_id", "GuildSkillData", "guild_skill_id"},
    {"GuildQuestData", "guild_quest_name_id", "Texts", "id"},
    {"GuildQuestData", "next_guild_quest_id", "GuildQuestData", "guild_quest_id"},
    {"GuildShopData", "name_id, desc_id, tab_lid", "Texts", "id"},
    {"GuildShopData", "product_id1*(product_type1=2), product_id2*(product_type2=2), product_id3*(product_type3=2)",
     "ItemData", "item_id"},
    {"GuildCropsData", "name_id, desc_id", "Texts", "id"},
    {"GuildCropsExpData", "CropsID", "GuildCropsData", "id"},
    {"GuildCropsExpData", "DungeonID", "DungeonData", "dungeon_id"},
    {"FurniData", "furni_name_id, furni_desc_id, furni_get_desc_id", "Texts", "id"},
    {"FurniData", "upgrade_item_id_0, upgrade_item_id_1, upgrade_item_id_2", "ItemData", "item_id"},
    {"FurniData", "next_furni_id", "FurniData", "furni_id"},
    {"FurniData", "appear_id", "FurnitureAppearanceData", "id"},
    {"FurnitureAppearanceData", "atr_id", "FurnitureATR", "id"},
    {"FurnitureAppearanceData", "resource_id_0", "FurnitureResourceData", "id"},
    {"FurnitureATR", "next_atr_id", "FurnitureATR", "id"},
    {"HouseGradeData", "upgrade_item_id_0, upgrade_item_id_1, upgrade_item_id_2", "ItemData", "item_id"},
    {"HouseOptionData", "house_opt_desc_id", "Texts", "id"},
    {"HouseOptionData", "house_option_type1, house_option_type2, house_option_type3", "OptionData", "option_id"},
    {"HouseShopData", "shop_desc_id", "Texts", "id"},
    {"HouseShopData", "sell_map_index", "MapInfoData", "Map"},
    {"HouseShopData", "goods_index", "FurniData", "furni_id", "goods_type = 0"},

    // Sounds and social motions
    {"SoundConditionData", "m_nGroupId", "SoundData", "m_nGroupId"},
    {"NewSocialMotionData", "name_id, desc_id, sale_desc_id", "Texts", "id"},
    {"NewSocialMotionData", "effect_group_id, effect_group_id_sub", "EffectGroupData", "group_id"},
    {"NewSocialMotionData", "effect_sound_group_id_main, effect_sound_group_id_sub", "SoundConditionData",
     "m_nSoundCondition"},
};

/// A rule for the sample world, and a query that returns the rows that break it.
struct WorldPromise {
    std::string what, broken;
};

const WorldPromise promises[] = {
    {"the NPC who completes a quest also talks about its progress (except Nell, who hides until the end)",
     R"(SELECT quest_id FROM QuestData
        JOIN NpcTalkData ON No = progress_desc_id WHERE quest_type IN (1, 2, 7, 8) AND quest_complete_type_01 > 0
        AND TalkerId <> complete_npc_id AND quest_id <> 8004)"},
    {"an NPC offers each quest in the list", R"(SELECT quest_id FROM QuestData
        WHERE quest_type IN (2, 6, 7, 8) AND request_npc_id = 0 AND relay_seq < 2)"},
    {"a stage suggests fighting the element that most of its monsters have",
     R"(SELECT floor_seq FROM InfiniteTowerData WHERE suggest_def <>
        (SELECT base_attr FROM Waves WHERE floor = floor_seq GROUP BY 1 ORDER BY SUM(base_hp * max_spawn) DESC))"},
    {"a stage suggests fighting the type that most of its monsters have",
     R"(SELECT floor_seq FROM InfiniteTowerData WHERE recomm_boss_type <>
        (SELECT monster_type FROM Waves WHERE floor = floor_seq GROUP BY 1 ORDER BY SUM(base_hp * max_spawn) DESC))"},
    {"a stage shows a boss that appears on it", R"(SELECT floor_seq FROM InfiniteTowerData
        WHERE boss_index > 0 AND boss_index NOT IN (SELECT monster_id FROM Waves WHERE floor = floor_seq))"},
    {"with the suggested attack power, no monster dies from one hit, and no boss dies quickly", R"(SELECT floor_seq
        FROM InfiniteTowerData JOIN Waves ON floor = floor_seq
        WHERE base_hp * 2 < suggest_atk * CASE monster_grade WHEN 5 THEN 100 ELSE 3 END UNION SELECT dungeon_id
        FROM DungeonData JOIN MOBARRANGE ON StageID * 100 + MapGroupID = map_index JOIN MonsterData ON monster_id = MobID
        WHERE base_hp * 2 < suggest_atk * CASE monster_grade WHEN 5 THEN 30 ELSE 3 END)"},
    {"the suggested attack power is enough to beat the boss in time, and much less is hardly enough: a hero with pets "
     "hits up to three times a second",
     R"(SELECT floor_seq FROM InfiniteTowerData JOIN Waves ON floor = floor_seq WHERE monster_grade = 5
        AND base_hp NOT BETWEEN suggest_atk * floor_settime AND suggest_atk * floor_settime * 3)"},
    {"a hunting ground has monsters of its recommended levels", R"(SELECT Map FROM Grounds WHERE NOT EXISTS
        (SELECT * FROM OnMaps WHERE OnMaps.map = Grounds.Map AND level BETWEEN lowest AND highest))"},
    {"a gate requires the same level as the warp to its map", R"(SELECT gate.No FROM MAPEVENT AS gate
        JOIN EVENTPORTAL AS way ON gate.EventType = 3 AND way.No = gate.EventTypeID
        JOIN PortalListData ON target_map_index = way.StageID * 100 + way.MapGroupID
        WHERE Require1_Type = 1 AND Require1_ID = 3 AND CAST(Require1_Value1 AS INT) <> level_limit)"},
    {"there is a hunting ground for each level", R"(SELECT DISTINCT level FROM CharStatusData AS hero WHERE NOT EXISTS
        (SELECT * FROM Grounds WHERE hero.level BETWEEN lowest AND highest))"},
    {"items that are sold or crafted show where to get them", R"(SELECT item_id FROM ItemData
        WHERE visable_flag AND drop_map_index1 + drop_map_index2 = 0 AND item_id IN (SELECT item_id FROM ItemShopData
        UNION SELECT object_id FROM MakeData WHERE make_type = 0 AND object_type = 2
        UNION SELECT drop_list_id FROM CashShopData WHERE goods_type IN (19, 20) OR goods_type = 14 AND visable = 2))"},
    {"a recipe is for the job that can use its product",
     R"(SELECT make_id FROM MakeData JOIN ItemData ON object_type = 2
        AND item_id = object_id WHERE make_type = 0 AND job_limit <> item_job)"},
    {"the job that a weapon is for can fight with it", R"(SELECT item_id FROM ItemData
        WHERE item_type BETWEEN 1 AND 12 AND NOT EXISTS (SELECT * FROM Wields WHERE job = item_job AND kind = item_type)
        UNION SELECT id FROM ItemShopData JOIN ItemData USING (item_id) WHERE item_type BETWEEN 1 AND 12
        AND NOT EXISTS (SELECT * FROM Wields WHERE job = job_limit AND kind = item_type))"},
    {"each job has a charged attack with each of its weapons", R"(SELECT job * 100 + kind FROM Wields WHERE NOT EXISTS
        (SELECT * FROM SkillData WHERE skill_type = 6 AND item_job = job AND need_upgrade_exp IN (0, kind)))"},
    {"each job can buy or craft a new weapon every ten levels", R"(SELECT job * 100 + hero.level
        FROM CharStatusData AS hero WHERE hero.level % 10 = 0 AND hero.level < 80 AND (job <= 4 OR hero.level >= 40)
        AND NOT EXISTS (SELECT * FROM ItemData JOIN Wields ON kind = item_type WHERE Wields.job = hero.job
        AND ItemData.level BETWEEN hero.level AND hero.level + 9
        AND (item_id IN (SELECT item_id FROM ItemShopData WHERE job_limit = hero.job)
        OR item_id IN (SELECT object_id FROM MakeData WHERE make_type = 0 AND object_type = 2))))"},
    {"each hunting ground above level 10 drops a weapon for each job", R"(SELECT DISTINCT Map * 100 + job
        FROM Grounds, Wields WHERE lowest > 10 AND NOT EXISTS (SELECT * FROM ItemData JOIN Wields AS own
        ON own.kind = item_type WHERE own.job = Wields.job AND Map IN (drop_map_index1, drop_map_index2,
        drop_map_index3, drop_map_index4, drop_map_index5)))"},
    {"materials and costumes are visible, as the books open their details", R"(SELECT item_id FROM ItemData
        WHERE NOT visable_flag AND (item_type = 29 OR
        item_id IN (SELECT drop_list_id FROM CashShopData WHERE goods_type = 14 AND visable)))"},
    {"no item can be sold for more gold than it costs, even to NPCs who pay double", R"(SELECT item_id
        FROM ItemShopData JOIN ItemData USING (item_id) WHERE elly > 0 AND sell_gold * MAX(count, 1) * 2.1 > elly
        UNION SELECT shop_id FROM GuildShopData
        LEFT JOIN ItemData AS one ON product_type1 = 2 AND one.item_id = product_id1
        LEFT JOIN ItemData AS two ON product_type2 = 2 AND two.item_id = product_id2 WHERE pay_type = 4
        AND (IFNULL(one.sell_gold * product_size1, 0) + IFNULL(two.sell_gold * product_size2, 0)) * 2.1 > pay)"},
    {"costumes of a type with the same number look the same", R"(SELECT one.item_id FROM ItemData AS one
        JOIN ItemData AS other USING (item_type, item_appear)
        JOIN GlobalMobData AS look ON look.No = one.item_id
        JOIN GlobalMobData AS otherLook ON otherLook.No = other.item_id
        WHERE item_type IN (23, 24, 25, 26, 32) AND item_appear > 0 AND look.Sequence <> otherLook.Sequence)"},
    {"the monster book needs only cards",
     "SELECT book_id FROM MonsterBookData WHERE need_item_id NOT BETWEEN 30401 AND 30499"},
};

class ReferencesTest : public testing::Test {
protected:
    ReferencesTest() {
        SampleData::AddTables(db, "EN");
        db.ExecQuery(R"(
            CREATE VIEW Texts AS SELECT id FROM LanguageData UNION SELECT id FROM ScenarioData;
            CREATE VIEW Places AS WITH RECURSIVE others(Map) AS -- shops, draws and the like
                (SELECT 50000 UNION ALL SELECT Map + 1 FROM others WHERE Map < 50060)
                SELECT Map FROM others UNION SELECT Map FROM MapInfoData;
            CREATE VIEW Waves AS SELECT floor_seq AS floor, max_spawn, MonsterData.* FROM InfiniteSpawnData
                JOIN MonsterData ON monster_id = mob_id;
            CREATE VIEW OnMaps AS SELECT StageID * 100 + MapGroupID AS map, level FROM MOBARRANGE
                JOIN MonsterData ON monster_id = MobID WHERE monster_grade <> 5; -- bosses may have a higher level
            CREATE VIEW Grounds AS SELECT Map, CAST(recommend_level AS INT) AS lowest,
                CAST(substr(recommend_level, instr(recommend_level, '~') + 1) AS INT) AS highest
                FROM MapInfoData WHERE recommend_level LIKE '%~%' AND recommend_level NOT LIKE 'night%';
            CREATE TABLE Wields (job, kind))");
        for (const JobType& job : JobType::Rows())
            for (const WeaponType kind : job.primaryWeaponSet)
                db.ExecQuery(Format("INSERT INTO Wields VALUES ({0:d}, {1:d})", job.Key, kind));
    }
    const SQLDataBase db{SQLDataBaseType::MEMORY, ""};
};

TEST_F(ReferencesTest, EveryReferenceOfTheSampleWorldResolves) {
    for (const Reference& each : references)
        for (const std::string& value : SQLHelper::SplitNames(each.values))
            EXPECT_THAT(db.SelectSQLInt("SELECT " + value + " FROM " + each.table + " WHERE (" + each.where + ") AND " +
                                        value + " > 0 EXCEPT SELECT " + each.key + " FROM " + each.target),
                        testing::IsEmpty())
                << each.table << "." << value << " refers to rows that " << each.target << " doesn't have";
}

TEST_F(ReferencesTest, SampleWorldFollowsItsRules) {
    for (const auto& [what, broken] : promises) EXPECT_THAT(db.SelectSQLInt(broken), testing::IsEmpty()) << what;
}

// The game shows nothing in place of a missing model, and logs no error. The same goes for sounds and backgrounds.
TEST_F(ReferencesTest, EveryNamedFileExists) {
    std::set<std::string> files;
    for (const std::string& name : AssetBundleGroupName::GetAllAssetbundleNames()) {
        const auto bundle = BundleFile::Open(AppFolders::Packaged() + "/" + FileSet::LowerCase(name));
        for (const std::string& file : bundle->Paths()) files.insert(file.substr(0, file.rfind('.')));
    }
    // For monsters and pets, Sequence is a number. Rows with two colours are dyes. Twin blades have two models. Sounds
    // of type 0 are built into the app.
    std::string query =
        "SELECT CASE WHEN Sequence GLOB '*[^0-9]*' THEN Sequence ELSE ImageResource END "
        "FROM GlobalMobData WHERE ImageResource NOT LIKE '%/%' "
        "UNION SELECT m_strFileName FROM SoundData WHERE m_nGroupType > 0";
    for (const std::string& table : db.SelectSQLString("SELECT name FROM sqlite_master WHERE name LIKE 'StageBGI%'"))
        query += " UNION SELECT replace(BGFileName, '.png', '') FROM [" + table + "]";
    for (const std::string& name : db.SelectSQLString(query))
        EXPECT_TRUE(files.contains(name) || files.contains(name + "_R")) << "there is no file for " << name;
}

TEST_F(ReferencesTest, EquippableItemsCanBeImproved) {
    EXPECT_THAT(
        db.SelectSQLInt("SELECT item_id FROM ItemData WHERE item_type BETWEEN 1 AND 21 AND disable_enchant = 0 AND "
                        "(item_grade NOT IN (SELECT id FROM PetGradeData) OR item_level < 1 OR upgrade_exp < 1 OR "
                        "upgrade_stuff_exp < 1)"),
        testing::IsEmpty());
}

} // namespace
