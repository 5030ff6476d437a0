#pragma once
#include "game/guild/GuildActivities.h"
#include "game/guild/GuildCrop.h"
#include "game/guild/KnownGuild.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/guild/GuildTables.h"

enum class E_PUSHBAR_ORDER_TYPE : int;

/// The hero's guild and its members, and data about other guilds. GuildCommands sends the requests. If a function's
/// last request was recent, the function sends none, and only raises its event.
class GuildManager : public OrvaneDataMono<GuildManager, eDataManagerType::GuildManager>,
                     public GuildTables,
                     public GuildActivities,
                     public GuildCrop,
                     public OfHero<KnownGuild> {
public:
    using E_GUILD_TYPE = ::E_GUILD_TYPE;
    static constexpr int GUILD_NAME_LENGTH_MIN = 2, GUILD_NAME_LENGTH_MAX = 16, GUILD_DESC_LENGTH_MAX = 64,
                         GUILD_BOARD_LENGTH_MAX = 128, GUILD_BOARD_MAX_COUNT = 30;

    // The hero's guild (GuildManager.cpp).

    bool g_ClientHasGuild() const { return myGuild.has_value(); }
    GuildData* MyGuild() { return myGuild ? &*myGuild : nullptr; } // null if the hero has no guild
    const GuildData* MyGuild() const { return myGuild ? &*myGuild : nullptr; }
    void SetMyGuild(std::optional<GuildData> guild);
    bool g_bIsClientMaster() const { return Position() == eGuildPosition::Master; }
    bool g_bIsClientViceMaster() const { return Position() == eGuildPosition::ViceMaster; }
    bool IsAdmin() const { return g_bIsClientMaster() || g_bIsClientViceMaster(); }
    eGuildPosition Position() const { return myGuild ? myGuild->GuildChar.Poisition : eGuildPosition::None; }
    void SetEmblem(const GuildEmblem& emblem);

    int GuildCoin() const { return myGuild ? myGuild->GuildChar.GuildCoin : 0; }
    void SetGuildCoin(int coins); // does nothing if the hero has no guild

    void SetUserGuildData(const GSObject& record); // from the reply to a join
    void UpdateMyGuild(const GSObject& reply);     // from the reply to GUILD_MY
    void GetMyGuildRank();                         // requests the guild's rank from the server
    void ReCalculateLevel();                       // call after the guild's experience has changed
    bool MustWaitToRejoin() const { return remainRejoinTime >= DateTime::UtcNow(); }
    // asks the player first; a master can only leave as the last member, which disbands the guild
    void WithdrawGuild(Work after);

    void ClearMyGuild(); // also clears all data that belongs to the guild
    static void ClearGuildUI();

    // Badges and notices. These do nothing if the hero has no guild.

    bool IsNeedAlaram() const;
    void SetNewJoinList(bool on); // whether there are new applications; only for masters and vice masters
    void SetNewBoard(bool on);    // whether there are unread posts
    bool IsNewQuestReward() const { return isNewQuestReward; }
    void SetNewQuestReward(bool on);
    void RemoveAllAlarm();
    static void PushNotice(E_PUSHBAR_ORDER_TYPE kind); // shows the notice over the field

    // Members and board (GuildMembership.cpp).

    std::vector<GuildMember>& MemberList() { return Members.all; }
    int TotalMemberNumber() const { return totalMemberNumber; }
    int ActiveMemberNumber() const { return activeMemberNumber; }
    void RequestGuildMemeber(Work after = {}); // loads the first page
    void LoadGuildMember();                    // loads the next page of members, if there is one
    void UpdateMyGuildMember(const GSObject& reply);
    void DecreaseTotalNum();
    int GetViceMasterCount() const; // counts only loaded members
    void RequestGuildGrantPartMaster(bool assign, int uid, int cid, Work after);
    void RequestGuildMasterChange(int uid, int cid, const std::string& name, Work after);

    bool TryUpdateOnlineList(); // returns whether it sent a request

    std::vector<GuildBoardData>& GuildBoardList() { return Board.all; }
    void Guild_RequestBoardList();
    void LoadMoreGuildBoard();
    bool IsLimitBoardCount() const { return Board.all.size() >= GUILD_BOARD_MAX_COUNT; }
    void UpdateMyGuildBoard(const GSObject& reply);

    void SetApproveList(std::vector<ApproveData> applicants);
    void DeleteApprovement(int sequence);

    // Looking for a guild (GuildMembership.cpp).

    /// Requests the list from the server. If the last request was recent, passes the list that it returned.
    void GetRecommendList(std::function<void(const std::vector<GuildData>&)> callback);
    void GetJoinRequestList(); // requests the list from the server, unless it did so recently
    void ApplyJoinRequest() { m_requestJoinListTime.LetThrough(); }
    bool IsApplyingGuild(int guildId) const;
    void ResetJoinRequestGuildList() { RequestList.clear(); }
    void SearchGuild(const std::string& name);
    void CreateGuildSearchPopup();

    // Events.

    Signal<> OnGuildCoinGain;
    Signal<> OnRefreshGuild, OnRefreshUI, OnRefreshInfo, OnRefreshMember, OnRefreshBoard, OnRefreshNotice,
        OnRefreshGuildRequest;
    Signal<> OnUpdateOnlineGuildMemberList;
    void ResetAllEvent(); // removes the handlers of the OnRefresh... events, except OnRefreshInfo and OnRefreshCrop

    void ReadData(OrvaneDB& db) override { ReadTables(db); }
    void OnStart() override;

private:
    void GuildDayReset();
    Routine StartDay();
    Routine GuildPullingLoop(); // runs every second
    void RemoveGuildData();
    static int64_t JoinElapsedTime(int64_t sinceJoining);
};

inline Ref<GuildManager> Guilds() { return GuildManager::Instance(); }
