#include "sample/server/quests/Nightmare.h"

#include "ground/data/tables/npcs/NpcData.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/shop/ProductLimits.h"
#include "sample/server/shop/Products.h"

namespace {

constexpr long long SeasonLength = 7 * DayLength;
constexpr size_t MostIndexes = 20;

/// An account's data for the season.
struct Nightmare {
    int season = 0, seeds = 0;
    std::array<QuestInHand, 2> slots; // row is null if the slot is empty
    std::array<bool, 2> expired{};
    std::array<uint8_t, MostIndexes> today{};
    std::array<int16_t, MostIndexes> thisSeason{};
    long long day = 0;
    static Nightmare& Of(User& user);

    uint8_t State(size_t slot) const {
        const QuestInHand& quest = slots[slot];
        return static_cast<uint8_t>(
            (quest.counts[0] >= quest.row->quest_complete_count_01 ? 1 : 0) |
            (quest.row->quest_complete_type_02 && quest.counts[1] >= quest.row->quest_complete_count_02 ? 2 : 0));
    }
    size_t SlotOf(int questId) const {
        for (size_t i = 0; i < slots.size(); i++)
            if (slots[i].row && slots[i].row->quest_id == questId) return i;
        throw Refused{ResultCode::NOT_EXISTS};
    }
};

Nightmare& Nightmare::Of(User& user) {
    Nightmare& own = user.account->Of<Nightmare>();
    const int season = NightmareSeason::Of(user.world).sequence;
    if (std::exchange(own.season, season) != season) {
        own.seeds = 0;
        own.thisSeason = {};
        for (size_t i = 0; i < own.slots.size(); i++) own.expired[i] = own.slots[i].row;
    }
    const long long today = ServerDay(user.world);
    if (std::exchange(own.day, today) != today) own.today = {};
    return own;
}

std::vector<const QuestData*> OffersOf(int npc) {
    std::vector<const QuestData*> rows;
    for (const QuestData& row : SampleTable<&QuestData::quest_id>().Rows())
        if (row.eQuestType() == eQuestType::NIGHTMARE && row.request_npc_id == npc) rows.push_back(&row);
    return rows;
}

/// Whether this NPC appears in the season.
bool IsHere(const NpcData& npc, int sequence) {
    const auto colour = sequence % 2 ? eNPCEventType::NIGHTMARE_QUEST_WHITE : eNPCEventType::NIGHTMARE_QUEST_BLACK;
    return sequence != 0 && npc.EventType1 == static_cast<int>(colour);
}

/// Whether another quest leads to this one, which then isn't offered separately.
bool Follows(const QuestData& row) {
    const auto& rows = SampleTable<&QuestData::quest_id>().Rows();
    return std::ranges::any_of(rows, [&](const QuestData& each) { return each.next_quest_id == row.quest_id; });
}

/// An NPC's quests, in the format of its quest list.
Record Listed(User& user, int npc) {
    const Nightmare& own = Nightmare::Of(user);
    const auto offers = std::make_shared<GSArray>();
    for (const QuestData* row : OffersOf(npc))
        if (!Follows(*row) || std::ranges::count(own.slots, row, &QuestInHand::row))
            offers->AddGSObject(Keys({{"1", row->quest_id}, {"2", static_cast<uint8_t>(row->relay_seq)}}));
    const auto daily = std::make_shared<ByteArray>(), period = std::make_shared<ByteArray>();
    for (const uint8_t count : own.today) daily->WriteByte(count);
    for (const int16_t count : own.thisSeason) period->WriteShort(count);
    const Record listed = Keys({{"1", npc}});
    listed->PutGSArray("2", offers);
    listed->PutByteArray("3", daily);
    listed->PutByteArray("4", period);
    return listed;
}

Record SeasonRecord(World& world) {
    const NightmareSeason& season = NightmareSeason::Of(world);
    return Keys({{"1", season.sequence}, {"2", int64_t{season.end}}, {"3", int64_t{season.end}}});
}

void NeedASeason(User& user) {
    if (NightmareSeason::Of(user.world).sequence == 0) throw Refused{ResultCode::NOT_IN_PROGRESS};
}

} // namespace

ON_WAKE(AwaitTheNextSeason) {
    const auto* season = world.Kept<NightmareSeason>();
    if (season && season->end)
        world.After(static_cast<double>(season->end - world.Now()) / 1000, {}, [&world] { NightmareSeason::Of(world); });
}

NightmareSeason& NightmareSeason::Of(World& world) {
    NightmareSeason& season = world.Of<NightmareSeason>();
    const auto until = [&](long long end) {
        season.end = end;
        AwaitTheNextSeason(world);
    };
    if (season.end == 0) until(DayStart(ServerDay(world)) + SeasonLength);
    if (world.Now() < season.end || season.sequence == 0) return season;
    season.sequence++;
    until(season.end + SeasonLength);
    for (User& each : world.users)
        if (each.inGame) each.Send(Protocol::NIGHTMARE_QUEST_NEW_SEASON, Keys({{"1", season.sequence}}));
    return season;
}

ACCOUNT_BLOCK(Nightmare, WriteNightmare) {
    const Nightmare& own = Nightmare::Of(user);
    block.WriteInt(own.season);
    block.WriteInt(own.seeds);
    for (size_t i = 0; i < own.slots.size(); i++) {
        const QuestInHand& quest = own.slots[i];
        block.WriteInt(!quest.row ? 0 : own.expired[i] ? -quest.row->quest_id : quest.row->quest_id);
        block.WriteInt(quest.counts[0]);
        block.WriteInt(quest.counts[1]);
        block.WriteByte(quest.row ? own.State(i) : 0);
    }
    block.WriteByte(0);
}

// The season and its quests

COMMAND(NIGHTMARE_QUEST_INFO) { reply.PutGSObject("1", SeasonRecord(user.world)); }

COMMAND(NIGHTMARE_QUEST_LIST) {
    NeedASeason(user);
    reply = *Listed(user, request.GetInt("1"));
    reply.PutGSObject("1", SeasonRecord(user.world));
}

COMMAND(NIGHTMARE_QUEST_LIST_ALL) {
    NeedASeason(user);
    const auto npcs = std::make_shared<GSArray>();
    for (const NpcData& npc : SampleTable<&NpcData::No>().Rows())
        if (IsHere(npc, NightmareSeason::Of(user.world).sequence)) npcs->AddGSObject(Listed(user, npc.No));
    reply.PutGSObject("1", SeasonRecord(user.world));
    reply.PutGSArray("2", npcs);
}

// Accepting, abandoning and completing quests

static void CheckLimits(const Nightmare& own, const QuestData& row) {
    const auto index = static_cast<size_t>(row.relay_seq);
    if (row.daily_max_count && own.today.at(index) >= row.daily_max_count)
        throw Refused{ResultCode::OVER_DAILY_QUEST_COUNT};
    if (row.period_max_count && own.thisSeason.at(index) >= row.period_max_count)
        throw Refused{ResultCode::OVER_DAILY_QUEST_COUNT};
}

static void Take(Nightmare& own, size_t slot, const QuestData& row, GSObject& reply) {
    own.slots[slot] = {&row, {}};
    own.expired[slot] = false;
    reply.PutInt(std::to_string(slot + 1), row.quest_id);
}

COMMAND(NIGHTMARE_QUEST_ACCEPT) {
    NeedASeason(user);
    Nightmare& own = Nightmare::Of(user);
    const int npc = request.GetInt("2"), id = request.GetInt("3");
    const NpcData* giver = SampleTable<&NpcData::No>().Find(npc);
    const auto offers = OffersOf(npc);
    const auto row = std::ranges::find(offers, id, &QuestData::quest_id);
    if (request.GetInt("1") != own.season || !giver || !IsHere(*giver, own.season) || row == offers.end())
        throw Refused{ResultCode::NOT_EXISTS};
    if (PlayedBy(user).level < (*row)->quest_limit_lv) throw Refused{ResultCode::LEVEL_CUT};
    CheckLimits(own, **row);
    for (const QuestInHand& quest : own.slots)
        if (quest.row == *row) throw Refused{ResultCode::ALREADY_EXISTS};
    for (size_t slot = 0; slot < own.slots.size(); slot++)
        if (!own.slots[slot].row) return Take(own, slot, **row, reply);
    throw Refused{ResultCode::OVER_DAY_QUEST};
}

COMMAND(NIGHTMARE_QUEST_GIVEUP) {
    Nightmare& own = Nightmare::Of(user);
    own.slots[own.SlotOf(request.GetInt("1"))] = {};
}

COMMAND(NIGHTMARE_QUEST_REWARD) {
    NeedASeason(user);
    Nightmare& own = Nightmare::Of(user);
    const size_t slot = own.SlotOf(request.GetInt("2"));
    const QuestData& row = *own.slots[slot].row;
    if (own.expired[slot] || request.GetInt("1") != own.season) throw Refused{ResultCode::NOT_IN_PROGRESS};
    if (!own.slots[slot].Done()) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    CheckLimits(own, row);
    PayReward(user, row, reply);
    own.today.at(static_cast<size_t>(row.relay_seq))++;
    own.thisSeason.at(static_cast<size_t>(row.relay_seq))++;
    own.slots[slot] = {};
    if (const QuestData* next = SampleTable<&QuestData::quest_id>().Find(row.next_quest_id))
        Take(own, slot, *next, reply);
}

// Counting

template <class Count>
static std::shared_ptr<GSArray> NightmareSteps(User& user, Count count) {
    Nightmare& own = Nightmare::Of(user);
    const auto steps = std::make_shared<GSArray>();
    for (size_t slot = 0; slot < own.slots.size(); slot++) {
        const int number = own.slots[slot].row && !own.expired[slot] ? count(own.slots[slot]) : 0;
        if (number)
            steps->AddGSObject(Keys(
                {{"1", static_cast<uint8_t>(slot + 1)}, {"2", static_cast<uint8_t>(number)}, {"3", own.State(slot)}}));
    }
    return steps->Size() > 0 ? steps : nullptr;
}

std::shared_ptr<GSArray> CountForNightmare(User& user, eQuestCompleteType kind, int target) {
    return NightmareSteps(user,
                          [=, map = PlayedBy(user).map](QuestInHand& quest) { return quest.Count(kind, target, map); });
}

ON_FIELD(Kill, CountKillForNightmare) {
    const auto count = [id = message.GetInt("id"), map = PlayedBy(user).map](QuestInHand& quest) {
        return quest.CountKill(id, map);
    };
    if (const auto steps = NightmareSteps(user, count)) message.PutGSArray("nq", steps);
}

// Morph seeds, and buying with them

int MorphSeedsOf(User& user) { return Nightmare::Of(user).seeds; }

static Record GiveSeeds(User& user, const GiftData& gift) {
    int& seeds = Nightmare::Of(user).seeds;
    seeds += gift.item_count;
    return WireRecords::GainedCurrency(E_GIFT_TYPE::MORPH_SEED, gift.item_count, seeds);
}
static const Giving seedGiving(E_GIFT_TYPE::MORPH_SEED, GiveSeeds);

static const Purse seedPurse(
    ePayType::MORPH_SEED,
    [](User& user) { return Purse::Funds{MorphSeedsOf(user), ResultCode::NOT_ENOUGHT_MORPH_SEED}; },
    [](User& user, int price) { Nightmare::Of(user).seeds -= price; });

template <E_GIFT_TYPE kind>
static void Give(User& user, const CashShopData& product, GSObject& reply) {
    reply.PutGSArray("1", Pay(user, {{kind, product.drop_list_id, std::max(product.drop_value, 1)}}));
}
static const ProductKind nightmareGoods[] = {
    {40, Give<E_GIFT_TYPE::ITEM>}, {41, Give<E_GIFT_TYPE::PET>}, {42, Give<E_GIFT_TYPE::FURNI_ITEM>}};

VETERAN(GiveMoonDoorScrolls) {
    constexpr int scroll = 42082;
    hero.Give(user.world, scroll, 2);
}
