#pragma once
#include "engine/DateTime.h"
#include "engine/Signal.h"
#include "features/pvp/ranking/GuildRankingData.h"
#include "features/pvp/ranking/RankingPages.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

#include <array>

enum class BattleRankingType : int { Total = 0, Warior = 1, Knight = 2, Wizard = 3, Explorer = 4 };
enum class GuildRankingType : int { Hot = 0, All = 1, Chaos = 2, Peace = 3, Nutural = 4 };

/// A hero in the battle power ranking.
struct BattleRankingData {
    int uid = 0, powerPoint = 0;
    int16_t ranking = 0;
    std::string charName;
    int16_t level = 0;
    uint8_t gender = 0, job = 0;
    std::string url;
    int cid = 0;
    static BattleRankingData Read(const GSObject& record);
};

/// The loaded parts of the rankings of heroes and guilds. A window asks for a page, and shows it when the event is
/// raised: immediately if the page is loaded, or else when the server has replied.
class RankingManager : public SingletonGameObject<RankingManager> {
public:
    static constexpr int BATTLE_MAX_PAGE = 5, BATTLE_CNT_PER_PAGE = 20;
    static constexpr int GUILD_MAX_PAGE = 11, GUILD_CNT_PER_PAGE = 10;
    using Range = std::pair<int, int>; // first row, and one past the last row
    struct OwnRank {
        int64_t ranking = 0;
        double share = 0; // sent by the server, but not shown anywhere
    };

    // Heroes by battle power. Pages start at 1, and expire 15 minutes after the server has created the ranking.

    Signal<BattleRankingType, int> OnRefreshBattleData; // raised when this page can be shown
    Signal<> OnClearBattleData, OnRefreshMyBattleData;
    bool IsLoaded(BattleRankingType type, int pageNum) const;
    /// Raises the event, or loads the first missing page.
    void LoadPage(BattleRankingType type, int pageNum);
    std::optional<Range> GetAccessIdx(BattleRankingType type, int pageNum) const;
    const std::vector<BattleRankingData>& Rows(BattleRankingType type) const { return Of(type).list.rows; }
    std::optional<OwnRank> MyBattleRank(BattleRankingType type) const { return Of(type).own; }
    static bool IsEqualMyJob(BattleRankingType type);
    void Refresh(BattleRankingType type);
    void Refresh();

    // Guilds. Pages start at 0, and don't expire.

    Signal<GuildRankingType, Range> GuildRankingDispather; // raised when these rows can be shown
    void LoadGuildRanking(GuildRankingType type, int page);
    std::vector<GuildRankingData> GetRanksByAccesser(GuildRankingType type, Range accesser) const;
    const GuildRankingData* GetMyGuildRankingData(GuildRankingType type) const; // null without a guild or a rank

private:
    static constexpr size_t Types = 5;
    struct BattleRanking {
        RankingPages<BattleRankingData, BATTLE_CNT_PER_PAGE> list;
        std::optional<OwnRank> own;
        DateTime staleAt; // in server time
    };
    struct GuildRanking {
        RankingPages<GuildRankingData, GUILD_CNT_PER_PAGE> list;
        std::optional<GuildRankingData> own;
    };
    BattleRanking& Of(BattleRankingType type) { return battle->at(static_cast<size_t>(type)); }
    const BattleRanking& Of(BattleRankingType type) const { return battle->at(static_cast<size_t>(type)); }
    GuildRanking& Of(GuildRankingType type) { return guilds->at(static_cast<size_t>(type)); }
    const GuildRanking& Of(GuildRankingType type) const { return guilds->at(static_cast<size_t>(type)); }

    bool CheckTimeOut(BattleRankingType type) const;
    void Clear(BattleRankingType type);
    void LoadNextPage(BattleRankingType type);
    void RequestPowerRanking(BattleRankingType type, int page);
    void OnPowerRanking(BattleRankingType type, int page, const GSObject& reply);
    void RequestGuildRanking(GuildRankingType type, int page);
    void OnGuildRanking(GuildRankingType type, int page, const GSObject& reply);

    PerHero<std::array<BattleRanking, Types>> battle;
    PerHero<std::array<GuildRanking, Types>> guilds;
    RequestGuard battleRequest, guildRequest;
    GuildRankingType askedGuild{}, nextGuild{}; // the current request, and the latest one that a window has made
};
