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

/// A character by its battle power.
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

/// The rankings of characters and guilds, as far as they were fetched. A window asks for a page and shows it when the
/// event comes: at once if it is held, else with the server's answer.
class RankingManager : public SingletonGameObject<RankingManager> {
public:
    static constexpr int BATTLE_MAX_PAGE = 5, BATTLE_CNT_PER_PAGE = 20;
    static constexpr int GUILD_MAX_PAGE = 11, GUILD_CNT_PER_PAGE = 10;
    using Range = std::pair<int, int>; // the first row, and the one behind the last
    struct OwnRank {
        int64_t ranking = 0;
        double share = 0; // as the server says it; nothing shows it
    };

    // Characters by battle power. Pages count from 1, and are stale 15 minutes after the server drew them up.

    Signal<BattleRankingType, int> OnRefreshBattleData; // that page can be shown
    Signal<> OnClearBattleData, OnRefreshMyBattleData;
    bool IsLoaded(BattleRankingType type, int pageNum) const;
    /// Fetches the next page that isn't held, whichever is asked for.
    void LoadPage(BattleRankingType type, int pageNum);
    std::optional<Range> GetAccessIdx(BattleRankingType type, int pageNum) const;
    const std::vector<BattleRankingData>& Rows(BattleRankingType type) const { return Of(type).list.rows; }
    std::optional<OwnRank> MyBattleRank(BattleRankingType type) const { return Of(type).own; }
    static bool IsEqualMyJob(BattleRankingType type);
    void Refresh(BattleRankingType type);
    void Refresh();

    // Guilds. Pages count from 0, and never go stale.

    Signal<GuildRankingType, Range> GuildRankingDispather; // these rows can be shown
    void LoadGuildRanking(GuildRankingType type, int page);
    std::vector<GuildRankingData> GetRanksByAccesser(GuildRankingType type, Range accesser) const;
    const GuildRankingData* GetMyGuildRankingData(GuildRankingType type) const; // null without a guild

private:
    static constexpr size_t Types = 5;
    struct BattleRanking {
        RankingPages<BattleRankingData, BATTLE_CNT_PER_PAGE> list;
        std::optional<OwnRank> own;
        DateTime staleAt; // by the server's clock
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
    GuildRankingType askedGuild{}, nextGuild{}; // what is under way, and what a window wanted meanwhile
};
