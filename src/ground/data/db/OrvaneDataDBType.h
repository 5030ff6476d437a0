#pragma once
#include "ground/data/db/OrvaneMainDBType.h"
#include "ground/data/db/eDataManagerType.h"

/// The tables that can be downloaded from the server. A row: key in the server's list, name, whether the file's name
/// ends in "DB", main database, manager that reads the table.
#define DATA_DB_TYPES(ROW)                                                                      \
    ROW(BASIS, 0, "BasisData", true, GameDB, BasisDataManager)                                  \
    ROW(CHAR_STATUS, 2, "CharStatusData", true, GameDB, CharDataManager)                        \
    ROW(ITEM, 3, "ItemData", true, GameDB, ItemDataManager)                                     \
    ROW(OPTION_DATA, 4, "OptionData", true, GameDB, BuffDataManager)                            \
    ROW(ITEM_RAND_OPTION, 5, "ItemRandOptionData", true, GameDB, BuffDataManager)               \
    ROW(BUFF_DATA, 6, "BuffData", true, GameDB, BuffDataManager)                                \
    ROW(SKILL, 7, "SkillData", true, GameDB, SkillDataManager)                                  \
    ROW(MONSTER, 8, "MonsterData", true, GameDB, MonsterDataManager)                            \
    ROW(PET_BOOK, 9, "PetBookData", true, GameDB, PetDataManager)                               \
    ROW(RANDOM_TABLE, 12, "RandomTableData", true, GameDB, RandomDataManager)                   \
    ROW(PETEXP, 13, "PetExpData", true, GameDB, PetDataManager)                                 \
    ROW(PETGRADE, 14, "PetGradeData", true, GameDB, PetDataManager)                             \
    ROW(WORLD_MAP_GROUP, 15, "WORLD_MAP_GROUP", true, GameDB, MapDataManager)                   \
    ROW(MAP_INFO, 16, "MapInfoData", true, GameDB, MapDataManager)                              \
    ROW(NPC, 17, "NpcData", true, GameDB, NPCDataManager)                                       \
    ROW(NPC_TALK, 18, "NpcTalkData", true, GameDB, NPCDataManager)                              \
    ROW(QUEST, 19, "QuestData", true, GameDB, QuestDataManager)                                 \
    ROW(GLOBAL_MOB, 20, "GlobalMobData", true, GameDB, GlobalMobDataManager)                    \
    ROW(POWER_VALUE, 21, "PowerValueData", true, GameDB, PowerValueDataManager)                 \
    ROW(SET_TABLE, 22, "SetTableData", true, GameDB, BuffDataManager)                           \
    ROW(LOGIN_BONUS, 23, "LoginBonusData", true, GameDB, ETCDataManager)                        \
    ROW(ACHIEVE, 24, "AchieveData", true, GameDB, AchieveDataManager)                           \
    ROW(MAIL_CONTENTS, 25, "MailContentsData", true, GameDB, MailContentsDataManager)           \
    ROW(LANGUAGE, 26, "LanguageData", true, GameDB, LanguageDataManager)                        \
    ROW(BOX_DROP, 27, "BoxDropData", true, GameDB, BoxDropDataManager)                          \
    ROW(ITEM_SHOP, 28, "ItemShopData", true, GameDB, ItemShopDataManager)                       \
    ROW(CASH_SHOP, 29, "CashShopData", true, GameDB, CashShopDataManager)                       \
    ROW(MONSTER_AI, 33, "MonsterAIData", true, GameDB, MonsterDataManager)                      \
    ROW(MONSTER_SKILL, 34, "MonsterSkillData", true, GameDB, MonsterDataManager)                \
    ROW(PORTAL_LIST, 35, "PortalListData", true, GameDB, PortalListDataManager)                 \
    ROW(JOB_BASE, 37, "JobBaseData", true, GameDB, JobBaseDataManager)                          \
    ROW(MONSTER_BOOK, 38, "MonsterBookData", true, GameDB, MonsterBookDataManager)              \
    ROW(ACCOUNT_BOARD, 39, "AccountBoradData", true, GameDB, AccountBoardDataManager)           \
    ROW(BINGGO, 40, "BinggoPanData", true, GameDB, BingoDataManager)                            \
    ROW(ITEM_PROB_TABLE, 41, "ItemProbTableData", true, GameDB, ItemDataManager)                \
    ROW(DUNGEON_INFO, 42, "DungeonData", true, GameDB, DungeonDataManager)                      \
    ROW(MAKE, 43, "MakeData", true, GameDB, MakeDataManager)                                    \
    ROW(COLLECT, 44, "CollectData", true, GameDB, CollectDataManager)                           \
    ROW(INFINITE_TOWER, 45, "InfiniteTowerData", true, GameDB, InfiniteTowerDataManager)        \
    ROW(INFINITE_TOWER_SPAWN, 46, "InfiniteSpawnData", true, GameDB, InfiniteTowerDataManager)  \
    ROW(GUILD_ATTENDANCE_REWARD, 47, "GuildAttendanceRewardData", true, GameDB, GuildManager)   \
    ROW(GUILD_SKILL, 48, "GuildSkillData", true, GameDB, GuildManager)                          \
    ROW(GUILD_STATUS, 49, "GuildStatusData", true, GameDB, GuildManager)                        \
    ROW(GUILD_DONATE_REWARD, 50, "GuildDonateRewardData", true, GameDB, GuildManager)           \
    ROW(GUILD_QUEST, 51, "GuildQuestData", true, GameDB, GuildManager)                          \
    ROW(HOUSE_GRADE, 52, "HouseGradeData", true, GameDB, HousingDataManager)                    \
    ROW(FURNI_ITEM, 53, "FurniData", true, GameDB, HousingDataManager)                          \
    ROW(HOUSE_SHOP, 54, "HouseShopData", true, GameDB, HousingDataManager)                      \
    ROW(HOUSE_OPTION, 55, "HouseOptionData", true, GameDB, HousingDataManager)                  \
    ROW(LIKE_SEASON, 56, "LikeSeasonData", true, GameDB, HousingDataManager)                    \
    ROW(CALL_NAME, 57, "TitleData", true, GameDB, TitleDataManager)                             \
    ROW(SKILL_EXTRA, 58, "SkillExtraData", true, GameDB, SkillDataManager)                      \
    ROW(GUILD_SHOP, 59, "GuildShopData", true, GameDB, GuildManager)                            \
    ROW(CHARACTERISTIC, 60, "CharacteristicData", true, GameDB, SkillTreeDataManager)           \
    ROW(PROHIBITED_WORDS, 62, "ProhibitedWord", true, GameDB, ProhibitedWordDataManager)        \
    ROW(DEFAULT_ATTACK_ENCHANT, 63, "AttackEnchant", true, GameDB, JobBaseDataManager)          \
    ROW(CONNECT_REWARD, 64, "ConnectRewardData", true, GameDB, ConnectRewardDataManager)        \
    ROW(CASH_PAYMENT_GOODS, 65, "RealCashGoods", true, GameDB, CashPaymentGoodsDataManager)     \
    ROW(GUILD_CROP, 67, "GuildCropsData", true, GameDB, GuildManager)                           \
    ROW(GUILD_CROP_EXP, 68, "GuildCropsExpData", true, GameDB, GuildManager)                    \
    ROW(HEALTH, 69, "HealthData", true, GameDB, BuffDataManager)                                \
    ROW(COSTUME_BOOK_REWARD, 70, "CostumeBookRewardData", true, GameDB, AccountDataManager)     \
    ROW(ADVERTISEMENET_REWARD, 72, "AdvertisementData", true, GameDB, AdvertisementDataManager) \
    ROW(RAND_NAME_DATA, 73, "RandNameData", true, GameDB, RandomCharNameDataManager)            \
    ROW(SCENARIO_LANGUAGE, 75, "ScenarioData", true, GameDB, LanguageDataManager)               \
    ROW(PUZZLE_DATA, 76, "PuzzleData", true, GameDB, ItemDataManager)                           \
    ROW(MAPEVENT, 90, "MAPEVENT", false, GameDB, MapDataManager)                                \
    ROW(EVENTPORTAL, 91, "EVENTPORTAL", false, GameDB, MapDataManager)                          \
    ROW(MOBARRANGE, 92, "MOBARRANGE", false, GameDB, MapDataManager)                            \
    ROW(MAP_TILE, 93, "MAP_TILE", false, TileDB, MapDataManager)                                \
    ROW(CLIENT, 100, "OrvaneClientDB", false, ClientDB, MapDataManager)

struct OrvaneDataDBType : EnumBaseTypeDic<OrvaneDataDBType, uint8_t, std::string_view> {
    bool isUseDB;
    OrvaneMainDBType::RowName mainDBType;
    eDataManagerType ownerType;
    ENUM_ROWS(OrvaneDataDBType, DATA_DB_TYPES)
    static std::span<const OrvaneDataDBType> GetValues() { return Rows(); }
    static const OrvaneDataDBType* GetByKey(uint8_t key) { return GetBaseByKey(key); } // null if there is none

    std::string tableName() const { return std::string(Value); }
    /// The name of the download, which also gets "_" and the version.
    std::string fileName() const { return tableName() + (isUseDB ? "DB" : ""); }

    // Preference keys for the installed version.
    std::string GetDataTypeKey() const { return "data_" + tableName(); }
    std::string GetLastVerKey() const { return "data_last_" + tableName(); }
    std::string GetLanguageKey() const { return "data_language_" + tableName(); } // for installed texts
    /// Deletes the saved version number, so that the next data check downloads the table again.
    static void ClearVersion(const OrvaneDataDBType& target);
    static void ClearVersionPrefsData(); // for every table
};
