#include "sample/server/pvp/ArenaSeason.h"

#include "ground/data/tables/items/GiftData.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Titles.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/pvp/Rivals.h"
#include "sample/server/social/Friendships.h"

static constexpr long long Day = 24 * 3'600'000, EastOfUtc = 9 * 3'600'000;
static constexpr int SeasonName = 940101, SeasonText = 940102;

static void ForAllRecords(World& world, const std::function<void(ArenaRecord&)>& work) {
    for (auto& [id, account] : world.accounts)
        for (OwnedCharacter& each : account.Of<Belongings>().characters) work(each.Of<ArenaRecord>());
}

static void Begin(ArenaSeason& season, long long startsAt) {
    season.startsAt = startsAt;
    season.endsAt = startsAt + 30 * Day;
    season.rewardEndsAt = season.endsAt + 7 * Day;
    season.isSettled = false;
}

ArenaSeason& ArenaSeason::Of(World& world) {
    ArenaSeason& season = world.Of<ArenaSeason>();
    const long long now = world.Now();
    if (!season.startsAt) Begin(season, now - 10 * Day);
    if (now >= season.endsAt && !std::exchange(season.isSettled, true))
        ForAllRecords(world, [](ArenaRecord& each) { each.hasReward = each.rankPoint > 0; });
    if (now >= season.rewardEndsAt) {
        ForAllRecords(world, [](ArenaRecord& each) { each = {}; });
        Begin(season, now - 60'000); // so that no client's clock is behind the start
    }
    return season;
}

long long ArenaRecord::DayOf(long long now) { return (now + EastOfUtc) / Day; }

int ArenaRecord::MayEarn(int honour, long long now) const {
    return std::clamp(ArenaSeason::DailyHonour - HonourToday(now), 0, honour);
}

int ArenaRecord::Earn(int honour, long long now) {
    const int earned = MayEarn(honour, now);
    honourToday = HonourToday(now) + earned;
    day = DayOf(now);
    return earned;
}

// The arena window's data

COMMAND(REQUEST_OPEN_INFO_PVP) {
    const ArenaSeason& season = ArenaSeason::Of(user.world);
    reply.PutGSObject("3", Keys({{"1", 1}, {"4", SeasonName}, {"5", SeasonText}, {"6", int64_t{season.startsAt}},
                                 {"7", int64_t{season.endsAt}}, {"8", int64_t{season.startsAt}},
                                 {"9", int64_t{season.rewardEndsAt}}, {"j", 0},
                                 {"lp", static_cast<uint8_t>(ArenaSeason::PotionLimit)},
                                 {"pt", static_cast<uint8_t>(season.next)}, {"rt", uint8_t{0}},
                                 {"t", ArenaSeason::TeamKillPoint}, {"r", ArenaSeason::HpRate},
                                 {"h", ArenaSeason::DailyHonour}}));
    reply.PutByte("4", 0);
    reply.PutLong("5", season.endsAt);
    user.Of<ToldOfArena>().type = season.next;
}

static Record ArenaRow(const Known& player, int place) {
    const OwnedCharacter& c = *player.character;
    return Keys({{"i", c.name}, {"0", player.own->uid}, {"1", c.cid}, {"2", c.job}, {"r", place},
                 {"s", player.character->Of<ArenaRecord>().rankPoint}, {"g", c.gender}});
}

/// Everyone with points, best first.
static std::vector<Known> Ranking(World& world) {
    SettleRivals(world);
    std::vector<Known> all;
    for (auto& [id, account] : world.accounts)
        for (Belongings& own = account.Of<Belongings>(); OwnedCharacter & each : own.characters)
            if (each.Of<ArenaRecord>().rankPoint > 0) all.push_back({&account, &own, &each});
    std::ranges::sort(all, {}, [](const Known& each) { // equal scores in the same order as in the lists of friends
        return std::pair(-each.character->Of<ArenaRecord>().rankPoint, each.character->cid);
    });
    return all;
}

COMMAND(REQUEST_FREE_PVP_TOTAL_INFO) {
    constexpr size_t best = 30;
    const auto rows = std::make_shared<GSArray>();
    const auto ranking = Ranking(user.world);
    const int cid = PlayedBy(user).cid;
    for (size_t i = 0; i < ranking.size(); i++)
        if (i < best || ranking[i].character->cid == cid)
            rows->AddGSObject(ArenaRow(ranking[i], static_cast<int>(i) + 1));
    ArenaRecord& own = PlayedBy(user).Of<ArenaRecord>();
    reply.PutGSArray("l", rows);
    reply.PutLong("f", ranking.empty() ? 0 : ranking.front().character->cid);
    reply.PutInt("1", ArenaSeason::MapOf(user.Of<ToldOfArena>().type.value_or(ArenaSeason::Of(user.world).next)));
    reply.PutInt("2", static_cast<int>(ArenaSeason::RevivalTime));
    reply.PutBool("pr", own.hasReward);
    reply.PutGSObject("3", Keys({{"1", own.rankPoint}, {"2", own.matches}, {"3", own.wins}, {"4", own.defeats},
                                 {"5", own.draws}, {"6", own.streak}, {"7", own.HonourToday(user.world.Now())}}));
}

COMMAND(PVP_RANK_FRIEND_LIST) {
    const auto rows = std::make_shared<GSArray>();
    for (const int cid : user.world.Of<Friendships>().of[PlayedBy(user).cid])
        if (const Known player = FindCharacter(user.world, cid)) rows->AddGSObject(ArenaRow(player, 0));
    reply.PutGSArray("1", rows);
}

COMMAND(PVP_RANK_GUILD_LIST) {
    const auto rows = std::make_shared<GSArray>();
    if (const ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid))
        for (const auto& member : guild->members)
            if (const Known player = FindCharacter(user.world, member.cid)) rows->AddGSObject(ArenaRow(player, 0));
    reply.PutGSArray("1", rows);
}

// Rewards

static constexpr struct {
    uint8_t type; // 0: by rank, 1: by points
    int first, last;
    E_GIFT_TYPE kind;
    int id, count;
} rewards[] = {
    {0, 1, 1, E_GIFT_TYPE::DIA, 0, 100},    {0, 1, 1, E_GIFT_TYPE::ITEM, 3002, 1}, {0, 2, 3, E_GIFT_TYPE::DIA, 0, 50},
    {0, 4, 10, E_GIFT_TYPE::DIA, 0, 20},    {0, 11, 100, E_GIFT_TYPE::GOLD, 0, 5000},
    {1, 100, 299, E_GIFT_TYPE::GOLD, 0, 2000}, {1, 300, 999, E_GIFT_TYPE::GOLD, 0, 8000},
    {1, 300, 999, E_GIFT_TYPE::HP_POTION, 0, 3}, {1, 1000, 1000, E_GIFT_TYPE::DIA, 0, 30},
};

COMMAND(REQUEST_PVP_RANKING_REWARD_LIST) {
    const auto rows = std::make_shared<GSArray>();
    for (const auto& each : rewards)
        rows->AddGSObject(Keys({{"1", each.type}, {"2", each.first}, {"3", each.last},
                                {"4", static_cast<uint8_t>(each.kind)}, {"5", each.id}, {"6", each.count}}));
    reply.PutGSArray("1", rows);
}

static std::vector<GiftData> RewardsFor(uint8_t type, int value) {
    std::vector<GiftData> gifts;
    for (const auto& each : rewards)
        if (each.type == type && value >= each.first && value <= each.last)
            gifts.emplace_back(each.kind, each.id, each.count);
    return gifts;
}

COMMAND(REQUEST_REWARD_PVP_RANKING) {
    constexpr int firstOfTheValley = 401;
    ArenaRecord& own = PlayedBy(user).Of<ArenaRecord>();
    if (!own.hasReward) throw Refused{ResultCode::NOT_EXISTS};
    const auto ranking = Ranking(user.world);
    const auto place =
        std::ranges::find(ranking, PlayedBy(user).cid, [](const Known& each) { return each.character->cid; });
    const int rank = static_cast<int>(place - ranking.begin()) + 1;
    const auto byPlace = RewardsFor(0, rank), byPoints = RewardsFor(1, std::min(own.rankPoint, 1000));
    std::vector<GiftData> all = byPlace;
    all.insert(all.end(), byPoints.begin(), byPoints.end());
    CheckRoom(user, all);
    own.hasReward = false;
    if (rank == 1) PlayedBy(user).Of<Titles>().Grant(firstOfTheValley);
    reply.PutGSArray("1", Pay(user, byPlace));
    reply.PutGSArray("2", Pay(user, byPoints));
    reply.PutInt("3", own.rankPoint);
    reply.PutInt("4", rank);
}

VETERAN(RewardSeason) {
    ArenaRecord& record = hero.Of<ArenaRecord>();
    record = {.rankPoint = 340, .matches = 24, .wins = 13, .defeats = 9, .draws = 2, .streak = 2, .hasReward = true};
}
