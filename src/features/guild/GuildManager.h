#pragma once
#include "engine/DateTime.h"
#include "engine/Pending.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildMember.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/guild/GuildAttendanceRewardData.h"
#include "ground/data/tables/guild/GuildCropsData.h"
#include "ground/data/tables/guild/GuildCropsExpData.h"
#include "ground/data/tables/guild/GuildDonateRewardData.h"
#include "ground/data/tables/guild/GuildQuestData.h"
#include "ground/data/tables/guild/GuildShopData.h"
#include "ground/data/tables/guild/GuildSkillData.h"
#include "ground/data/tables/guild/GuildStatusData.h"

class GSObject;
enum class eQuestCompleteType : int;

/// The player's guild, and the tables with the rules of all guilds.
class GuildManager : public OrvaneDataMono<GuildManager, eDataManagerType::GuildManager> {
public:
    static constexpr int GUILD_MAX_LEVEL = 30, GUILD_DAILY_QUEST_COUNT = 3;

    // The player's guild.

    bool g_ClientHasGuild() const { return PENDING("the player's guild", false); }
    bool IsMaster() const { return PENDING("the player's guild", false); } // the player leads it
    const GuildData* MyGuild() const { return PENDING("the player's guild", nullptr); }
    std::vector<GuildMember> OnlineGuildMemberList; // the others who are online
    Signal<> OnUpdateOnlineGuildMemberList;
    bool TryUpdateOnlineList() { return PENDING("the player's guild", false); } // whether it asks now
    void ClearMyGuild() { PENDING("the player's guild"); }
    void SetUserGuildData(const GSObject& record) { PENDING("the player's guild"); }
    void ResetJoinRequestGuildList() { PENDING("the player's guild"); }
    bool showJointRequestPushBar = false;
    DateTime remainRejoinTime; // no guild can be joined before it
    int16_t guildQuestID = 0;
    int guildQuestCount = 0;
    void SetQuestCount(eQuestCompleteType type, int count) { PENDING("the guild's quest"); }
    Signal<> OnRefreshQuest;
    int GuildCoin() const;
    void SetGuildCoin(int coins);
    Signal<> OnGuildCoinGain;
    std::vector<const GuildSkillData*> SkillList; // the levels that it has learned
    // IsNewJoinList and IsNewBoard of the own member record; nothing without a guild.
    void SetNewJoinList(bool on) { PENDING("the player's guild"); }
    void SetNewBoard(bool on) { PENDING("the player's guild"); }
    int GetApplySellPrice(int price) const;
    int GetApplyGrindingPrice(int price) const;

    // The tables (GuildManagerTables.cpp). A look-up gives the first row that matches, or null.

    const GuildStatusData* GetGuildStatusData(int level) const { return guildStatusDataList.Find(level); }
    int LevelOfExperience(int experience) const;
    const GuildSkillData* GetGuildSkillData(int id) const { return SkillDB.Find(id); }

    std::vector<const GuildAttendanceRewardData*> AttendRewardList() const;         // by rising member count
    std::vector<const GuildDonateRewardData*> DonateRewardsOf(int guildAttr) const; // by rising step

    const GuildQuestData* GetGuildQuestData(int id) const { return QuestDB.Find(id); }
    std::vector<const GuildQuestData*> QuestsOf(int guildAttr) const;

    const GuildCropsData* GetCropData(int cropId) const { return CropDB.Find(cropId); }
    const GuildCropsExpData* CropLevelOf(int cropId, int experience) const;
    const GuildCropsExpData* NextCropLevel(const GuildCropsExpData& level) const;

    const GuildShopData* GetGuildShopData(int shopId) const { return ShopDB.Find(shopId); }
    std::vector<const GuildShopData*> GetGuildShopDataList(int tab, int tendency) const;
    std::vector<std::pair<int, std::string>> GetTabNameList() const; // by rising tab

    void ReadData(OrvaneDB& db) override;

private:
    int SkillShareOf(GuildSkillType type, int price) const;

    Table<&GuildAttendanceRewardData::reward_type, Duplicates::FirstWins> attendRewardList;
    Table<&GuildDonateRewardData::guild_attr, Duplicates::FirstWins> donateRewardList;
    Table<&GuildStatusData::level, Duplicates::FirstWins> guildStatusDataList;
    Table<&GuildSkillData::guild_skill_id, Duplicates::FirstWins> SkillDB;
    Table<&GuildQuestData::guild_quest_id, Duplicates::FirstWins> QuestDB;
    Table<&GuildCropsData::CropID, Duplicates::FirstWins> CropDB;
    Table<&GuildCropsExpData::CropsID, Duplicates::FirstWins> CropExpDB;
    Table<&GuildShopData::shop_id, Duplicates::FirstWins> ShopDB; // rows by tab, then by tab_order
};
