#include "sample/server/events/EventBoard.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/server/Edition.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"
#include "sample/server/improve/Materials.h"

#include <random>

using enum E_GAME_EVENT_TYPE;
using Gifts = std::vector<GiftData>;

static constexpr int TicketItem = 3411;
/// The text ids of the events' names.
enum EventName : int {
    HarvestFestival = 928201, MarketWeek, OpenWorkshop, RoadOfLevels, HammerAndAnvil, WishingBox, TellAFriend,
    GoldenPurse, DiamondReturns, BlueReturns, RarePets, BrightSteel, FestivalDress, AutumnCalendar
};

// The current events

static std::shared_ptr<GSArray> Details(const std::vector<std::pair<int, Gifts>>& rows, int firstSeq) {
    auto details = std::make_shared<GSArray>();
    for (const auto& [value, gifts] : rows) {
        const Record row = Keys({{"2", firstSeq++}, {"3", value}});
        int key = 4;
        for (const GiftData& gift : gifts) {
            row->PutByte(std::to_string(key++), gift.gift_type);
            row->PutInt(std::to_string(key++), gift.gift);
            row->PutInt(std::to_string(key++), gift.item_count);
        }
        details->AddGSObject(row);
    }
    return details;
}

static std::vector<GSObject::Entry> BoardSeason(int season, int firstGoal, uint8_t content, uint8_t pos) {
    return {{"7", season}, {"8", firstGoal}, {"9", content}, {"10", pos}};
}
static std::vector<GSObject::Entry> Steps(int firstScore) {
    using enum E_GIFT_TYPE;
    return {{"detail", Details({{firstScore, {{HP_POTION, 0, 5}}},
                                {firstScore * 3, {{GOLD, 0, 2000}, {HP_POTION, 0, 10}}},
                                {firstScore * 10, {{BLUE_DIA, 0, 20}, {ITEM, 3003, 2}, {GOLD, 0, 10000}}}},
                               0)}};
}
static std::vector<GSObject::Entry> Box() {
    using enum E_GIFT_TYPE;
    return {{"7", 1}, {"11", TicketItem}, {"12", uint8_t{7}}, {"13", 0}, {"14", 50},
            {"detail", Details({{1, {{DIA, 0, 30}}},
                                {2, {{ITEM, 3003, 1}}},
                                {3, {{HP_POTION, 0, 10}}},
                                {4, {{GOLD, 0, 1000}}}},
                               0)}};
}

/// Two weeks of events. The next round follows immediately, and everyone's progress starts over.
struct EventRound {
    static constexpr int64_t Length = 14 * DayLength;
    int64_t start = 0;
    int number = 1;

    static const EventRound& Of(World& world) {
        EventRound& round = world.Of<EventRound>();
        if (!round.start) round.start = DayStart(ServerDay(world) - 3);
        const int64_t over = (world.Now() - round.start) / Length;
        if (over <= 0) return round;
        round.start += over * Length;
        round.number += static_cast<int>(over);
        for (auto& [id, account] : world.accounts) {
            account.Of<GoalSeasons>() = {};
            account.Of<EventScores>() = {};
            account.Of<EventBox>() = {};
        }
        return round;
    }
};

std::vector<Record>& EventCalendar::Of(World& world) {
    struct Calendar {
        using NotSaved = void;
        int round = 0;
        std::vector<Record> events;
    };
    const EventRound& round = EventRound::Of(world);
    auto& [shown, events] = world.Of<Calendar>();
    if (std::exchange(shown, round.number) == round.number) return events;
    events.clear();
    const Edition& edition = world.Of<Edition>();
    auto add = [&, seq = 0](E_GAME_EVENT_TYPE kind, EventName name,
                                  std::vector<GSObject::Entry> more = {}) mutable {
        seq++; // each event keeps its number and picture, even if an edition leaves some out
        if (name == TellAFriend && !edition.hasFriendCodes) return;
        if (name == GoldenPurse && !edition.sellsForMoney) return;
        const Record event = events.emplace_back(
            Keys({{"1", seq}, {"2", static_cast<uint8_t>(kind)}, {"3", static_cast<int>(name)}, {"4", round.start},
                  {"5", round.start + EventRound::Length}, {"6", "event_" + std::to_string(seq) + ".png"},
                  {"15", static_cast<uint8_t>(seq)}}));
        for (auto& [key, value] : more) event->Put(key, std::move(value));
    };
    const auto page = [](const char* key, const char* address) {
        return std::vector<GSObject::Entry>{{key, std::string(address)}};
    };
    const auto shop = [&](const char* picture) {
        const std::string& address = world.Of<EventPictures>().address;
        return std::vector<GSObject::Entry>{{"18", address.empty() ? "" : address + picture}};
    };
    add(Basic, HarvestFestival, {{"url", std::string("https://orvane.example/festival")}, {"npc", 7002}, {"map", 101}});
    add(Basic, MarketWeek, {{"url", std::string("https://orvane.example/market")}});
    add(Make, OpenWorkshop, {{"17", 7001}});
    add(Goal, RoadOfLevels, BoardSeason(1, 901, 101, 0));
    add(Goal, HammerAndAnvil, BoardSeason(2, 911, 111, 1));
    add(BoxGacha, WishingBox, Box());
    add(CafeLink, TellAFriend, page("16", "https://orvane.example/friends"));
    add(AccumulatedCharge, GoldenPurse, Steps(100));
    add(Payback, DiamondReturns, Steps(50));
    add(BlueDiaPayback, BlueReturns, Steps(30));
    add(CashShopPetDrop, RarePets, shop("event_pets.png"));
    add(CashShopItemDrop, BrightSteel, shop("event_items.png"));
    add(CashShopCostumeDrop, FestivalDress, shop("event_costumes.png"));
    add(AllocationLoginBonus, AutumnCalendar);
    return events;
}

const GSObject* EventCalendar::Find(World& world, E_GAME_EVENT_TYPE kind) {
    for (const Record& event : Of(world))
        if (event->GetByte("2") == static_cast<uint8_t>(kind) && event->GetLong("4") <= world.Now() &&
            world.Now() < event->GetLong("5"))
            return event.get();
    return nullptr;
}

COMMAND(REQUEST_EVENT_LIST) {
    const auto events = std::make_shared<GSArray>();
    for (const Record& event : EventCalendar::Of(user.world))
        if (user.world.Now() < event->GetLong("5")) {
            const auto named = std::make_shared<GSObject>(*event);
            named->PutString("3", TextFor(user, event->GetInt("3")));
            if (event->GetInt("3") == AutumnCalendar) PutSeasonTimes(user, *named);
            events->AddGSObject(named);
        }
    reply.PutInt("1", EventRound::Of(user.world).number);
    reply.PutGSArray("2", events);
    if (request.GetByte("2") == 0) return;

    const EventBox& box = user.account->Of<EventBox>();
    const auto counts = std::make_shared<ByteArray>();
    for (const int16_t drawn : box.drawn) counts->WriteShort(drawn);
    reply.PutByteArray("3", counts);
    reply.PutShort("4", static_cast<int16_t>(box.Total()));
    auto& scores = user.account->Of<EventScores>();
    const std::tuple<E_GAME_EVENT_TYPE, const char*, const char*> keys[] = {
        {AccumulatedCharge, "5", "6"}, {Payback, "7", "8"}, {BlueDiaPayback, "9", "10"}};
    for (const auto& [kind, score, claimed] : keys) {
        reply.PutInt(score, scores[kind].reached);
        reply.PutInt(claimed, static_cast<int>(scores[kind].claimed));
    }
}

static GiftData GiftOf(const GSObject& row, int key = 4) {
    return {row.GetByte(std::to_string(key)), row.GetInt(std::to_string(key + 1)), row.GetInt(std::to_string(key + 2))};
}

// Claims the rewards for the next score of an event. They are mailed.
COMMAND(REQUEST_EVENT_DETAIL_REWARD) {
    const auto& events = EventCalendar::Of(user.world);
    const auto event =
        std::ranges::find(events, request.GetInt("1"), [](const Record& each) { return each->GetInt("1"); });
    if (event == events.end() || (*event)->GetLong("5") <= user.world.Now()) throw Refused{ResultCode::NOT_IN_PROGRESS};
    auto& scores = user.account->Of<EventScores>();
    const auto score = scores.find(E_GAME_EVENT_TYPE{(*event)->GetByte("2")});
    for (const GSDataWrapper& each : *(*event)->GetGSArray("detail")) {
        const GSObject& step = *each.GetGSObject();
        const uint32_t bit = 1U << step.GetInt("2");
        if (score != scores.end() && score->second.claimed & bit) continue;
        if (step.GetInt("2") != request.GetInt("2") || score == scores.end() ||
            score->second.reached < step.GetInt("3"))
            throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
        score->second.claimed |= bit;
        for (int key = 4; step.ContainsKey(std::to_string(key)); key += 3)
            SendLetter(user.world, *user.account, GiftOf(step, key));
        return;
    }
    throw Refused{ResultCode::NOT_EXISTS};
}

// The prize box: the n-th draw costs n tickets.

/// Every remaining piece is equally likely.
static int DrawPrize(World& world, const GSArray& prizes, const EventBox& box) {
    std::vector<int> pieces;
    for (size_t i = 0; i < prizes.Size(); i++)
        pieces.insert(pieces.end(), std::max(prizes.GetGSObject(i)->GetInt("3") - box.drawn.at(i), 0),
                      static_cast<int>(i));
    if (pieces.empty()) throw Refused{ResultCode::NOT_EXISTS};
    return pieces[world.Of<std::mt19937>()() % pieces.size()];
}

COMMAND(REQUEST_BOX_GACHA) {
    const GSObject* event = EventCalendar::Find(user.world, BoxGacha);
    if (!event) throw Refused{ResultCode::NOT_IN_PROGRESS};
    EventBox& box = user.account->Of<EventBox>();
    const GSArray& prizes = *event->GetGSArray("detail");
    const int place = DrawPrize(user.world, prizes, box);
    TakeFrom(PlayedBy(user), request.GetLongArray("1"), event->GetInt("11"), box.Total() + 1);
    reply.PutGSObject("1", Pay(user, {GiftOf(*prizes.GetGSObject(place))})->GetGSObject(0));
    box.drawn[place]++;
    reply.PutInt("2", box.Total());
    reply.PutByte("4", static_cast<uint8_t>(place));
    int all = 0;
    for (const GSDataWrapper& prize : prizes) all += prize.GetGSObject()->GetInt("3");
    if (box.Total() == all)
        reply.PutGSObject(
            "3", Pay(user, {{event->GetByte("12"), event->GetInt("13"), event->GetInt("14")}})->GetGSObject(0));
}
