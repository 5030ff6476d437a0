#pragma once
#include "engine/DateTime.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildMember.h"
#include "features/guild/GuildRequests.h"
#include "features/guild/PagedList.h"
#include "features/guild/crop/GuildCropInfoData.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/guild/GuildAttendanceRewardData.h"
#include "ground/data/tables/guild/GuildCropsData.h"
#include "ground/data/tables/guild/GuildCropsExpData.h"
#include "ground/data/tables/guild/GuildDonateRewardData.h"
#include "ground/data/tables/guild/GuildQuestData.h"
#include "ground/data/tables/guild/GuildShopData.h"
#include "ground/data/tables/guild/GuildSkillData.h"
#include "ground/data/tables/guild/GuildStatusData.h"

struct ResultCode;
enum class eQuestCompleteType : int;

/// The player's guild, what he knows of others, and the tables with the rules of all guilds. The requests behind it are
/// GuildCommands. An operation that has just asked the server doesn't ask again at once: it only raises its event.
class GuildManager : public OrvaneDataMono<GuildManager, eDataManagerType::GuildManager> {
public:
    using E_GUILD_TYPE = ::E_GUILD_TYPE;
    using Work = std::function<void()>;
    static constexpr int GUILD_MAX_LEVEL = 30, GUILD_DAILY_QUEST_COUNT = 3;
    static constexpr int GUILD_NAME_LENGTH_MIN = 2, GUILD_NAME_LENGTH_MAX = 16, GUILD_DESC_LENGTH_MAX = 64,
                         GUILD_BOARD_LENGTH_MAX = 128, GUILD_BOARD_MAX_COUNT = 30;

    // ---- The player's guild (GuildManager.cpp)

    bool g_ClientHasGuild() const { return myGuild.has_value(); }
    GuildData* MyGuild() { return myGuild ? &*myGuild : nullptr; } // null without one
    const GuildData* MyGuild() const { return myGuild ? &*myGuild : nullptr; }
    void SetMyGuild(std::optional<GuildData> guild);
    bool g_bIsClientMaster() const { return Position() == eGuildPosition::Master; }
    bool g_bIsClientViceMaster() const { return Position() == eGuildPosition::ViceMaster; }
    bool IsAdmin() const { return g_bIsClientMaster() || g_bIsClientViceMaster(); }
    eGuildPosition Position() const { return myGuild ? myGuild->GuildChar.Poisition : eGuildPosition::None; }
    void SetEmblem(const GuildEmblem& emblem);

    int GuildCoin() const { return myGuild ? myGuild->GuildChar.GuildCoin : 0; }
    void SetGuildCoin(int coins); // nothing without a guild

    void SetUserGuildData(const GSObject& record); // what the join tells
    void UpdateMyGuild(const GSObject& reply);     // what GUILD_MY tells
    void GetMyGuildRank(); // asks the server
    DateTime remainRejoinTime; // UTC: no guild can be joined or founded before it
    bool MustWaitToRejoin() const { return remainRejoinTime >= DateTime::UtcNow(); }
    void WithdrawGuild(Work after); // asks first

    void ClearMyGuild(); // with all that hangs from it
    static void ClearGuildUI();

    // Badges and notices. Nothing without a guild.

    bool IsNeedAlaram() const;
    void SetNewJoinList(bool on); // somebody wants in; only masters and vice masters hear of it
    void SetNewBoard(bool on);    // there are unread posts
    bool IsNewQuestReward() const { return isNewQuestReward; }
    void SetNewQuestReward(bool on);
    void RemoveAllAlarm();
    bool showJointRequestPushBar = true; // for the next one who wants in

    // ---- Who is in it, and what they write (GuildMembership.cpp)

    PagedList<GuildMember, &GuildMember::cid> Members;
    std::vector<GuildMember>& MemberList() { return Members.all; }
    int TotalMemberNumber() const { return totalMemberNumber; }
    int ActiveMemberNumber() const { return activeMemberNumber; }
    void RequestGuildMemeber(Work after = {}); // from the first page
    void LoadGuildMember();                    // the next page, or all anew if that is due
    void UpdateMyGuildMember(const GSObject& reply);
    void DecreaseTotalNum();
    int GetViceMasterCount() const; // among those loaded
    void RequestGuildGrantPartMaster(bool assign, int uid, int cid, Work after);
    void RequestGuildMasterChange(int uid, int cid, const std::string& name, Work after);

    std::vector<GuildMember> OnlineGuildMemberList; // the others who are online
    bool TryUpdateOnlineList();                     // whether it asks now

    PagedList<GuildBoardData, &GuildBoardData::seq> Board;
    std::vector<GuildBoardData>& GuildBoardList() { return Board.all; }
    void Guild_RequestBoardList();
    void LoadMoreGuildBoard();
    bool IsLimitBoardCount() const { return Board.all.size() >= GUILD_BOARD_MAX_COUNT; }
    void UpdateMyGuildBoard(const GSObject& reply);

    std::vector<ApproveData> ApproveList; // who wants in
    void SetApproveList(std::vector<ApproveData> applicants);
    void DeleteApprovement(int sequence);

    // ---- Looking for a guild (GuildMembership.cpp)

    std::vector<GuildData> RecommendList;
    /// Asks the server, unless it did so a moment ago.
    void GetRecommendList(std::function<void(const std::vector<GuildData>&)> callback);
    std::vector<GuildRequestData> RequestList; // where the player wants in
    void GetJoinRequestList(); // asks the server, unless it did so a moment ago
    void ApplyJoinRequest() { m_requestJoinListTime = 0; }
    bool IsApplyingGuild(int guildId) const;
    void ResetJoinRequestGuildList() { RequestList.clear(); }
    void SearchGuild(const std::string& name);
    void CreateGuildSearchPopup();

    // ---- What its members do (GuildActivities.cpp)

    void GetGuildAttendInfo(Work after = {}); // asks the server, unless it did so a moment ago
    void UpdateGuildAttendInfo(const GSObject& reply);
    void AttendCurrentCharacter();
    void ReceiveAttendReward() { isAttendRewardReceive = true; }
    bool IsAvailableReceiveAttendReward() const;
    int YesterdayAttendCount() const { return yesterdayAttendCount; }
    int TodayAttendCount() const { return todayAttendCount; }
    bool IsAttend() const { return isAttend; }
    bool IsAttendRewardReceive() const { return isAttendRewardReceive; }

    bool IsAvailableNextDonateReward() const;
    void GetNextDonateReward(); // takes it from the server
    void GetDonateRewardAll();

    int16_t guildQuestID = -1; // -1: there is none, or all are done
    int guildQuestCount = -1;
    bool IsAvailGetGuildQuestReward() const;
    bool AvailableGuildQuest() const; // not in a member's first days
    void SetQuestCount(eQuestCompleteType type, int count);
    void AddQuestCount(eQuestCompleteType type);
    void ClearGuildQuest(eQuestCompleteType type);

    const std::vector<const GuildSkillData*>& SkillList() const { return skillList; } // learned levels, by slot index
    void SetSkillList(std::vector<const GuildSkillData*> skills);
    void Learn(const std::vector<int>& skillIds); // each takes the place of the level before
    /// The type without DUMMY, which has no place in lists.
    static int SlotIndexOf(GuildSkillType type) { return static_cast<int>(type) - (type > GuildSkillType::DEF_PER); }
    void RequestGuildSkillList(Work after = {});
    int GetApplySellPrice(int price) const;
    int GetApplyGrindingPrice(int price) const;

    const GuildCropInfoData* CropInfo() const { return cropInfo ? &*cropInfo : nullptr; } // null until it is known
    void SetCropInfo(std::optional<GuildCropInfoData> info);
    /// After a reply that tells of a part of the crop. Nothing while none is known.
    void ChangeCrop(const std::function<void(::CropInfo&)>& change);
    static void RequestCropInfo(); // SetCropInfo gets the answer
    void RequestCropRaking(Work callback);
    void HandleGuildCropFail(const ResultCode* code);

    // ---- Events

    Signal<> OnGuildCoinGain;
    Signal<> OnRefreshGuild, OnRefreshUI, OnRefreshInfo, OnRefreshMain, OnRefreshMember, OnRefreshQuest, OnRefreshSkill,
        OnRefreshBoard, OnRefreshNotice, OnRefreshGuildRequest;
    Signal<const GuildCropInfoData*> OnRefreshCrop;
    Signal<> OnUpdateOnlineGuildMemberList;
    void ResetAllEvent(); // all of the second line but OnRefreshInfo

    // ---- Seconds until a request goes to the server again; 0 lets the next one through

    static constexpr int REQUEST_PULLING_DELAY = 10, REQUEST_PULLING_BOARD_DELAY = 180;
    int m_requestMyGuildGuildTime = 0, m_requestRecommendTime = 0, m_requestAttendTime = 0, m_requestMemberTime = 0,
        m_requestSkillTime = 0, m_requestJoinListTime = 0, m_requestApproveListTime = 0, m_requestBoardListTime = 0,
        m_requestOnlineListTime = 0, requestCropRankingTime = 0;

    // ---- The tables (GuildManagerTables.cpp). A look-up gives the first row that matches, or null.

    int MaxMemeberCount() const;
    int GUILD_CREATE_COST() const;        // gold
    int GUILD_CHANGE_EMBLEM_COST() const; // diamonds

    const GuildStatusData* GetGuildStatusData(int level) const { return guildStatusDataList.Find(level); }
    int LevelOfExperience(int experience) const;
    void ReCalculateLevel(); // of the player's guild
    const GuildSkillData* GetGuildSkillData(int id) const { return SkillDB.Find(id); }
    std::vector<const GuildSkillData*> GetDefaultGuildSkillList() const; // nothing learned, by slot index
    static std::string GetSkillEffectStr(GuildSkillType type, int value);

    std::vector<const GuildAttendanceRewardData*> AttendRewardList() const;         // by rising member count
    std::vector<const GuildDonateRewardData*> DonateRewardsOf(int guildAttr) const; // by rising step
    std::vector<const GuildDonateRewardData*> DonateRewardList() const;             // of the player's guild
    const GuildDonateRewardData* GetNextRewardStep() const;

    const GuildQuestData* GetGuildQuestData(int id) const { return QuestDB.Find(id); }
    std::vector<const GuildQuestData*> QuestsOf(int guildAttr) const;
    std::vector<const GuildQuestData*> LoadGuildQuestData() const; // of the player's guild
    int GetCurrentQuestIdx() const; // among them, or -1; for one that isn't there, the last one that was
    const GuildQuestData* GetCurrentGuildQuest() const;
    eQuestCompleteType CurrQuestType() const;

    const GuildCropsData* GetCropData(int cropId) const { return CropDB.Find(cropId); }
    const GuildCropsExpData* CropLevelOf(int cropId, int experience) const;
    const GuildCropsExpData* NextCropLevel(const GuildCropsExpData& level) const;

    const GuildShopData* GetGuildShopData(int shopId) const { return ShopDB.Find(shopId); }
    std::vector<const GuildShopData*> GetGuildShopDataList(int tab, int tendency) const;
    std::vector<std::pair<int, std::string>> GetTabNameList() const; // by rising tab

    void ReadData(OrvaneDB& db) override;
    void OnStart() override;

private:
    void GuildDayReset();
    Routine StartDay();
    void RemoveGuildData();
    static int64_t JoinElapsedTime(int64_t sinceJoining);
    Routine GuildPullingLoop();
    void CountCropDown();
    void ResponseCropInfo(bool isSuccess, const Record& reply, const ResultCode* code);
    void ResponseCropsChange(bool isSuccess, const Record& push, const ResultCode* code);
    void ResponseCropRanking(bool isSuccess, const Record& reply, const ResultCode* code);
    int SkillShareOf(GuildSkillType type, int price) const;

    std::optional<GuildData> myGuild;
    std::optional<GuildCropInfoData> cropInfo;
    std::vector<const GuildSkillData*> skillList; // empty until it is first asked for
    int totalMemberNumber = 0, activeMemberNumber = 0;
    int yesterdayAttendCount = -1, todayAttendCount = 0;
    bool isAttend = false, isAttendRewardReceive = false, isNewQuestReward = false;
    int currentCropRankingPage = 1;
    mutable int m_curQuestIdx = -1;

    Table<&GuildAttendanceRewardData::reward_type, Duplicates::FirstWins> attendRewardList;
    Table<&GuildDonateRewardData::guild_attr, Duplicates::FirstWins> donateRewardList;
    Table<&GuildStatusData::level, Duplicates::FirstWins> guildStatusDataList;
    Table<&GuildSkillData::guild_skill_id, Duplicates::FirstWins> SkillDB;
    Table<&GuildQuestData::guild_quest_id, Duplicates::FirstWins> QuestDB;
    Table<&GuildCropsData::CropID, Duplicates::FirstWins> CropDB;
    Table<&GuildCropsExpData::CropsID, Duplicates::FirstWins> CropExpDB;
    Table<&GuildShopData::shop_id, Duplicates::FirstWins> ShopDB; // rows by tab, then by tab_order
};

inline Ref<GuildManager> Guilds() { return GuildManager::Instance(); }
