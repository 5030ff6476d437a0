#include "engine/Format.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/dungeon/SoloStages.h"
#include "sample/server/dungeon/TowerSeason.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/field/Room.h"

#include <numeric>

namespace {

constexpr long long second = 1000;
constexpr int pageSize = 10;

std::vector<const InfiniteTowerData*> Floors() {
    std::vector<const InfiniteTowerData*> floors;
    for (const InfiniteTowerData& row : SampleTable<&InfiniteTowerData::floor_seq>().Rows())
        if (row.floor_seq / 1000 == TowerSeason::id) floors.push_back(&row);
    std::ranges::sort(floors, {}, &InfiniteTowerData::floor_seq);
    return floors;
}

struct Clear {
    int time = 0, tries = 0; // time: in hundredths of a second
    long long at = 0;
};

struct Tower {
    int season = 0;
    std::vector<Clear> clears; // by floor
    int points = 0;
    long long nextPointAt = 0;

    static Tower& Of(User& user) {
        Tower& own = PlayedBy(user).Of<Tower>();
        const int running = TowerSeason::Of(user.world).number, full = Full();
        if (own.season != running) {
            const Tower last = std::exchange(own, {running, {}, full});
            Reward(user, last.clears);
        }
        for (; own.points < full && user.world.Now() >= own.nextPointAt; own.nextPointAt += Period()) own.points++;
        return own;
    }
    // mails the rewards for the season in which these floors were cleared
    static void Reward(User& user, const std::vector<Clear>& clears);
    static int Full() { return Basis(BasisType::MAX_MONSTER_TOWER_POINT); }
    static long long Period() { return Basis(BasisType::MAX_MONSTER_TOWER_POINT_GAP_SEC) * second; }
    void SpendPoint(long long now) {
        if (points == Full()) nextPointAt = now + Period();
        points = std::max(points - 1, 0);
    }
};

/// A player in the ranking. The client calculates the time from the score.
struct Climber {
    std::string name;
    int cid, uid, floors, time; // time: in hundredths of a second

    int Score() const {
        const auto tower = Floors();
        int points = 0, allowed = 0;
        for (int i = 0; i < floors; i++) {
            points += tower[i]->clear_point_add;
            allowed += tower[i]->floor_settime * 100;
        }
        return floors > 0 ? points + (allowed - time) * tower[floors - 1]->clear_time_rate : 0;
    }
};

std::vector<Climber> Ranked(User& user, const std::vector<Clear>& clears) {
    static const char* const names[] = {"Isolde", "Fenn",   "Marlow", "Tamsin", "Osric",  "Hazel",  "Joss",
                                        "Linnet", "Perrin", "Sorrel", "Thora",  "Ulric",  "Vesper", "Wilf",
                                        "Yarrow", "Aldo",   "Bryony", "Cress",  "Dorrit", "Ewan",   "Flora",
                                        "Garth",  "Hedda",  "Ivo",    "Juno"};
    constexpr int firstCid = 900'001;
    std::vector<Climber> all;
    const int top = static_cast<int>(Floors().size());
    for (int i = 0; const char* name : names) {
        const int floors = std::max(top - i / 2, 1);
        all.push_back({name, firstCid + i, firstCid + i, floors, floors * (2100 + i * 130) + i * 7});
        i++;
    }
    const OwnedCharacter& own = PlayedBy(user);
    if (!clears.empty())
        all.push_back(
            {own.name, own.cid, Belongings::Of(user).uid, static_cast<int>(clears.size()),
             std::accumulate(clears.begin(), clears.end(), 0, [](int sum, const Clear& c) { return sum + c.time; })});
    std::ranges::stable_sort(all, std::greater(), &Climber::Score);
    return all;
}

std::vector<Climber> Ranked(User& user) { return Ranked(user, Tower::Of(user).clears); }

/// The rewards for a season's ranks.
struct TowerPlaces {
    int first, last;
    GiftData gifts[3];
    static std::vector<TowerPlaces> All() {
        using enum E_GIFT_TYPE;
        return {{1, 1, {{DIA, 0, 500}, {ITEM, 3002, 3}, {GOLD, 0, 100'000}}},
                {2, 3, {{DIA, 0, 300}, {ITEM, 3002, 2}, {GOLD, 0, 50'000}}},
                {4, 10, {{DIA, 0, 100}, {ITEM, 3002, 1}, {}}},
                {11, 100, {{GOLD, 0, 10'000}, {}, {}}}};
    }
};

void Tower::Reward(User& user, const std::vector<Clear>& clears) {
    constexpr int thanks = 925190;
    if (clears.empty()) return;
    const auto ranked = Ranked(user, clears);
    const auto place = std::ranges::find(ranked, PlayedBy(user).cid, &Climber::cid) - ranked.begin() + 1;
    for (const TowerPlaces& places : TowerPlaces::All())
        for (GiftData gift : places.gifts) {
            if (place < places.first || place > places.last || !gift.item_count) continue;
            gift.contents_id = thanks;
            SendLetter(user.world, *user.account, gift);
        }
}

std::shared_ptr<GSArray> Page(const std::vector<Climber>& ranked, int page) {
    const auto rows = std::make_shared<GSArray>();
    for (const Climber& each : PageOf(ranked, page - 1, pageSize).first)
        rows->AddGSObject(Keys({{"4", static_cast<int16_t>(each.floors)}, {"r", PlaceIn(ranked, each)},
                                {"6", each.Score()}, {"3", each.name}, {"2", each.cid}, {"1", each.uid}}));
    return rows;
}

void StartTower(User& user, const Request& request, GSObject& reply) {
    if (!TowerSeason::IsOn(user.world)) throw Refused{ResultCode::DUNGEON_TIME_OVER};
    const int floor = request.GetInt("1"), cleared = static_cast<int>(Tower::Of(user).clears.size());
    const InfiniteTowerData& stage = SoloStages::Named(TowerSeason::id * 1000 + floor, 10001, 32767);
    if (floor > cleared + 1) throw Refused{ResultCode::DUNGEON_NOT_START_CONDITION};
    if (floor <= cleared && Tower::Of(user).points < 1) throw Refused{ResultCode::DAILY_TRY_LIMIT};
    SoloStages::Start(user, stage, reply);
}

} // namespace

COMMAND(REQUEST_MONSTER_TOWER_INFO) {
    const long long now = user.world.Now();
    const TowerSeason& season = TowerSeason::Of(user.world);
    if (now >= season.endsAt) return reply.PutInt("3", season.isLast ? -1 : static_cast<int>(season.NextAt() - now));
    const Tower& own = Tower::Of(user);
    const auto clears = std::make_shared<GSArray>();
    for (int16_t floor = 0; const Clear& clear : own.clears)
        clears->AddGSObject(
            Keys({{"3", ++floor}, {"4", clear.time}, {"5", clear.tries}, {"6", 0}, {"7", int64_t{clear.at}}}));
    const auto ranked = Ranked(user);
    const auto self = std::ranges::find(ranked, PlayedBy(user).cid, &Climber::cid);

    constexpr int titleText = 925101;
    reply.PutGSObject("1", Keys({{"3", TowerSeason::id}, {"5", int64_t{season.endsAt}}, {"i", titleText}, {"6", 1}}));
    reply.PutGSArray("2", clears);
    reply.PutInt("5", own.points);
    reply.PutInt("6", static_cast<int>(std::max(own.nextPointAt - now, 0LL) / second));
    if (self != ranked.end()) reply.PutInt("r", static_cast<int>(self - ranked.begin()) + 1);
    reply.PutGSArray("a", Page(ranked, 1));
    reply.PutLong("t", now % (3600 * second)); // updated every hour
}

COMMAND(REQUEST_MONSTER_TOWER_RANK_PAGE) { reply.PutGSArray("a", Page(Ranked(user), request.GetInt("1"))); }

COMMAND(REQUEST_MONSTER_TOWER_RANK_REWARD) {
    const auto rows = std::make_shared<GSArray>();
    for (int seq = 0; const TowerPlaces& places : TowerPlaces::All()) {
        const auto row = Keys({{"s", ++seq}, {"2", places.first}, {"3", places.last}});
        static const char* const keys[][3] = {{"6", "7", "8"}, {"9", "a", "b"}, {"c", "d", "e"}};
        for (int i = 0; i < 3; i++) {
            row->PutByte(keys[i][0], places.gifts[i].gift_type);
            row->PutInt(keys[i][1], places.gifts[i].gift);
            row->PutInt(keys[i][2], places.gifts[i].item_count);
        }
        rows->AddGSObject(row);
    }
    reply.PutGSArray("1", rows);
}

COMMAND(REQUEST_MONSTER_TOWER_START) { StartTower(user, request, reply); }
COMMAND(REQUEST_MONSTER_TOWER_RESTART) { StartTower(user, request, reply); }

COMMAND(REQUEST_MONSTER_TOWER_END) {
    if (!TowerSeason::IsOn(user.world)) throw Refused{ResultCode::DUNGEON_TIME_OVER};
    const InfiniteTowerData* stage = SoloStages::End(user, request, reply);
    if (!stage) return;
    Tower& own = Tower::Of(user);
    const size_t floor = stage->GetMonsterTowerFloor();
    const int time = reply.GetInt("2") / 10;
    own.SpendPoint(user.world.Now());
    if (floor > own.clears.size()) {
        own.clears.resize(floor);
        own.clears.back() = {time, 1, user.world.Now()};
        SoloStages::Pay(user, *stage, reply);
        Happened(user, Deeds::TowerFloor, static_cast<int>(floor));
        return;
    }
    Clear& clear = own.clears[floor - 1];
    clear.tries++;
    if (time < clear.time) {
        clear.time = time;
        clear.at = user.world.Now();
    }
}

ITEM_USE(RESET_INF_DUNGEON_ITEM) {
    if (!TowerSeason::IsOn(user.world)) throw Refused{ResultCode::DUNGEON_TIME_OVER};
    Tower& own = Tower::Of(user);
    if (own.points > 0) throw Refused{ResultCode::IMPOSSIBLE};
    own.points = Tower::Full();
}

// The rewards for a season are mailed at the first join after the next one has started.
ON_FIELD(Join, SettleTheTower) { Tower::Of(user); }
