#include "features/pvp/ranking/RankingManager.h"

#include "game/guild/GuildManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(RankingManager);

static constexpr int MinutesFresh = 15;

BattleRankingData BattleRankingData::Read(const GSObject& record) {
    BattleRankingData row;
    const RecordReader read("battle ranking", record);
    read("1", row.uid)("2", row.powerPoint)("3", row.ranking)("4", row.charName)("5", row.level);
    read("6", row.gender)("7", row.job)("8", row.url)("9", row.cid);
    return row;
}

template <class Row>
static std::vector<Row> ReadPage(const RecordReader& read, std::string_view key) {
    std::vector<Row> page;
    for (const auto& each : read.Objects(key)) page.push_back(Row::Read(*each));
    return page;
}

// Heroes.

bool RankingManager::CheckTimeOut(BattleRankingType type) const { return ServerTime() > Of(type).staleAt; }

bool RankingManager::IsLoaded(BattleRankingType type, int pageNum) const {
    return !CheckTimeOut(type) && pageNum <= Of(type).list.pages;
}

std::optional<RankingManager::Range> RankingManager::GetAccessIdx(BattleRankingType type, int pageNum) const {
    return Of(type).list.RangeOf(pageNum - 1);
}

bool RankingManager::IsEqualMyJob(BattleRankingType type) {
    const int job = static_cast<int>(OwnData().Job());
    if (job < 1 || job > 12) return false;
    return static_cast<int>(type) == (job <= 4 ? job : (job - 3) / 2); // each class advances to two jobs
}

void RankingManager::Clear(BattleRankingType type) {
    BattleRanking& ranking = Of(type);
    ranking.list = {};
    ranking.staleAt = DateTime::MinValue();
}

void RankingManager::Refresh(BattleRankingType type) {
    Clear(type);
    if (type == BattleRankingType::Total || IsEqualMyJob(type)) Of(type).own.reset();
    OnClearBattleData();
}

void RankingManager::Refresh() {
    *battle = {};
    OnClearBattleData();
}

void RankingManager::LoadPage(BattleRankingType type, int pageNum) {
    if (!IsLoaded(type, pageNum)) return LoadNextPage(type);
    OnRefreshBattleData(type, pageNum);
    OnRefreshMyBattleData();
}

void RankingManager::LoadNextPage(BattleRankingType type) {
    if (!battleRequest.IsOpen()) return; // the window will request the page again
    if (CheckTimeOut(type)) Refresh(type);
    if (Of(type).list.pages < BATTLE_MAX_PAGE) RequestPowerRanking(type, Of(type).list.pages + 1);
}

void RankingManager::RequestPowerRanking(BattleRankingType type, int page) {
    const Record payload = Keys({{"1", page}, {"2", static_cast<uint8_t>(type)}});
    const bool canHaveRank = type == BattleRankingType::Total || IsEqualMyJob(type);
    if (canHaveRank && CheckTimeOut(type)) payload->PutByte("3", 0);
    battleRequest.Ask(Protocol::REQUEST_POWER_RANK_LIST, payload,
                      [type, page](const Record& reply) { Instance()->OnPowerRanking(type, page, *reply); });
}

void RankingManager::OnPowerRanking(BattleRankingType type, int page, const GSObject& reply) {
    const RecordReader read("battle ranking", reply);
    auto rows = ReadPage<BattleRankingData>(read, "a");
    BattleRanking& ranking = Of(type);
    if (page != ranking.list.pages + 1) return; // a late reply: the page is already loaded, or the list has been reset
    if (!rows.empty()) ranking.list.Add(std::move(rows));
    std::ranges::stable_sort(ranking.list.rows, {}, &BattleRankingData::ranking);
    ranking.staleAt = CommonUtil::LongToDateTime(read.Get<int64_t>("t")).AddMinutes(MinutesFresh);
    if (read.Has("r")) ranking.own = {read.Get<int64_t>("r"), read.Get<double>("s")};
    OnRefreshBattleData(type, page);
    OnRefreshMyBattleData();
}

// Guilds.

/// The numbers that the server uses for each kind of ranking.
static constexpr struct {
    uint8_t kind;
    std::optional<uint8_t> tendency;
} onServer[] = {{3, {}}, {1, {}}, {2, 1}, {2, 2}, {2, 0}}; // indexed by GuildRankingType

void RankingManager::LoadGuildRanking(GuildRankingType type, int page) {
    const auto& list = Of(type).list;
    if (const auto range = list.RangeOf(page)) return GuildRankingDispather(type, *range);
    if (!guildRequest.IsOpen()) nextGuild = type;
    else if (list.hasNext && list.pages < GUILD_MAX_PAGE) RequestGuildRanking(type, list.pages);
}

void RankingManager::RequestGuildRanking(GuildRankingType type, int page) {
    const auto& names = onServer[static_cast<size_t>(type)];
    const Record payload = Keys({{"1", names.kind}, {"2", page}});
    if (names.tendency) payload->PutByte("3", *names.tendency);
    askedGuild = nextGuild = type;
    guildRequest.Ask(
        Protocol::REQUEST_GUILD_RANKS, payload,
        [type, page](const Record& reply) { Instance()->OnGuildRanking(type, page, *reply); },
        [this](const RequestGuard::Answer&) {
            // the player has selected another tab, since loading doesn't block the tabs
            if (nextGuild != askedGuild) LoadGuildRanking(nextGuild, 0);
        });
}

void RankingManager::OnGuildRanking(GuildRankingType type, int page, const GSObject& reply) {
    const RecordReader read("guild ranking", reply);
    auto rows = ReadPage<GuildRankingData>(read, "2");
    GuildRanking& ranking = Of(type);
    if (page != ranking.list.pages) return;
    ranking.list.Add(std::move(rows));
    ranking.list.hasNext = read.Get<bool>("3");
    if (read.Has("4") && GuildManager::Instance()->g_ClientHasGuild())
        ranking.own = GuildRankingData::Read(*read.Get<Record>("4"));
    GuildRankingDispather(type, *ranking.list.RangeOf(page));
}

std::vector<GuildRankingData> RankingManager::GetRanksByAccesser(GuildRankingType type, Range accesser) const {
    const auto& rows = Of(type).list.rows;
    const int held = static_cast<int>(rows.size());
    const int first = std::clamp(accesser.first, 0, held), end = std::clamp(accesser.second, first, held);
    return {rows.begin() + first, rows.begin() + end};
}

const GuildRankingData* RankingManager::GetMyGuildRankingData(GuildRankingType type) const {
    const auto& own = Of(type).own;
    return own && GuildManager::Instance()->g_ClientHasGuild() ? &*own : nullptr;
}
