/*
 * Declares the guild tables that do not depend on a particular guild, and the queries on them. A
 * derived class fills them through ReadTables; until then the queries have no rows to work on.
 * Some tables are keyed by a unique id, others by a value that many rows share, and those are read
 * as groups.
 */
#pragma once
#include "ground/data/db/Table.h"
#include "ground/data/tables/guild/GuildAttendanceRewardData.h"
#include "ground/data/tables/guild/GuildCropsData.h"
#include "ground/data/tables/guild/GuildCropsExpData.h"
#include "ground/data/tables/guild/GuildDonateRewardData.h"
#include "ground/data/tables/guild/GuildQuestData.h"
#include "ground/data/tables/guild/GuildShopData.h"
#include "ground/data/tables/guild/GuildSkillData.h"
#include "ground/data/tables/guild/GuildStatusData.h"

class OrvaneDB;

/// Tables that are the same for all guilds: Guilds()->GetGuildSkillData(id). Look-ups return the first matching row, or
/// null.
class GuildTables {
public:
    // LevelOfExperience returns GUILD_MAX_LEVEL once no row needs more experience, whatever the
    // table's last level is.
    static constexpr int GUILD_MAX_LEVEL = 30, GUILD_DAILY_QUEST_COUNT = 3;
    static int MaxMemeberCount();
    static int GUILD_CREATE_COST();        // in gold
    static int GUILD_CHANGE_EMBLEM_COST(); // in diamonds

    const GuildStatusData* GetGuildStatusData(int level) const { return guildStatusDataList.Find(level); }
    int LevelOfExperience(int experience) const;

    std::vector<const GuildAttendanceRewardData*> AttendRewardList() const;         // by ascending member count
    std::vector<const GuildDonateRewardData*> DonateRewardsOf(int guildAttr) const; // by ascending step
    const GuildQuestData* GetGuildQuestData(int id) const { return QuestDB.Find(id); }
    // The first GUILD_DAILY_QUEST_COUNT quests for this emblem type, in table order; fewer if the
    // table has fewer.
    std::vector<const GuildQuestData*> QuestsOf(int guildAttr) const;

    const GuildSkillData* GetGuildSkillData(int id) const { return SkillDB.Find(id); }
    std::vector<const GuildSkillData*> GetDefaultGuildSkillList() const; // all at level 0, by slot index
    // A value of 0 gives a fixed text for every type, even DUMMY. Otherwise DUMMY and types out of
    // range give an empty string.
    static std::string GetSkillEffectStr(GuildSkillType type, int value);

    const GuildCropsData* GetCropData(int cropId) const { return CropDB.Find(cropId); }
    const GuildCropsExpData* CropLevelOf(int cropId, int experience) const;
    // Searches by level number, so row order does not matter; null after the last level.
    const GuildCropsExpData* NextCropLevel(const GuildCropsExpData& level) const;

    const GuildShopData* GetGuildShopData(int shopId) const { return ShopDB.Find(shopId); }
    // Includes products marked EveryTendency, by tab_order.
    std::vector<const GuildShopData*> GetGuildShopDataList(int tab, int tendency) const;
    std::vector<std::pair<int, std::string>> GetTabNameList() const; // by ascending tab

protected:
    void ReadTables(OrvaneDB& db);

private:
    // Keyed by reward_type so that AttendRewardList can take just the rows with 0.
    Table<&GuildAttendanceRewardData::reward_type, Duplicates::FirstWins> attendRewardList;
    Table<&GuildDonateRewardData::guild_attr, Duplicates::FirstWins> donateRewardList;
    Table<&GuildStatusData::level, Duplicates::FirstWins> guildStatusDataList;
    Table<&GuildSkillData::guild_skill_id, Duplicates::FirstWins> SkillDB;
    Table<&GuildQuestData::guild_quest_id, Duplicates::FirstWins> QuestDB;
    Table<&GuildCropsData::CropID, Duplicates::FirstWins> CropDB;
    // One key covers all levels of a crop.
    Table<&GuildCropsExpData::CropsID, Duplicates::FirstWins> CropExpDB;
    Table<&GuildShopData::shop_id, Duplicates::FirstWins> ShopDB; // rows by tab, then by tab_order
};
