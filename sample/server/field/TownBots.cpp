#include "sample/server/field/TownBots.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "sample/server/Server.h"
#include "sample/server/account/Texts.h"
#include "sample/server/costume/CostumeBook.h"
#include "sample/server/field/Room.h"
#include "sample/server/guild/Neighbours.h"
#include "sample/server/social/Chat.h"
#include "sample/server/social/Friendships.h"

#include <algorithm>
#include <regex>
#include <set>

static constexpr int StreetHeight = 800;
static constexpr int Stops[] = {420, 710, 1010, 1350, 1500, 1640}; // places that aren't in front of an NPC
static constexpr int16_t HighFive = 10001;
// In milliseconds. A motion only plays after the client has seen the bot stop (Arrival), and is repeated for players
// who come later (Renewal). With a player nearby, the bot waits long enough for a proposal to be typed (Patience).
static constexpr int Arrival = 1000, Renewal = 3000, Offer = 10'000, Patience = 120'000;

static bool WasJoined(const FieldBot& bot) {
    return std::ranges::any_of(bot.heard, [&](const Bot::Message& each) {
        return each.command == Protocol::REQUEST_DUO_SNS_MOTION && each.payload->GetInt("2") == bot.cid;
    });
}

static void AcceptInvitations(FieldBot& bot) {
    for (const Bot::Message& each : bot.heard)
        if (each.command == Protocol::RESULT_PARTY_REQUEST)
            bot.Send(Protocol::REQUEST_PARTY_REQUEST_ACCEPT, Keys({{"3", each.payload->GetInt("5")}}));
}

static constexpr int FirstRemark = 988001, Remarks = 16, Greeting = 988020;

static std::string TextForReader(Server& server, int cid, int id) {
    std::string text;
    server.Do([&](World& world) {
        if (User* reader = WhoPlays(world, cid)) text = TextFor(*reader, id);
    });
    return text;
}

/// Each bot tells its invitation code, and enters any code that it is told.
static void AnswerWhispers(Server& server, FieldBot& bot) {
    static const std::regex code("[0-9A-F]{8}");
    for (const Bot::Message& each : std::deque(bot.heard)) {
        if (each.command != Protocol::RESULT_CHAT_WISPER_MSG) continue;
        const std::string said = each.payload->GetString("3");
        if (std::smatch found; std::regex_search(said, found, code))
            bot.Send(Protocol::REQUEST_REGISTER_FRIEND_CODE, Keys({{"1", found.str()}}));
        const std::string own = bot.Ask(Protocol::REQUEST_FRIEND_CODE_LIST)->GetString("3");
        const int from = each.payload->GetInt("1");
        const std::string answer = Format(TextForReader(server, from, Greeting), each.payload->GetString("2"), own);
        bot.Send(Protocol::REQUEST_CHAT_WISPER_MSG, Keys({{"1", answer}, {"3", from}}));
    }
}

namespace {
struct SaidInTown {
    int lines = 0; // counts the lines of all bots, also in earlier runs, so that not every day starts with the same one
};
} // namespace

/// The bots talk rarely, so that the players' own messages stay visible.
void TownBots::TalkNowAndThen(FieldBot& bot, long long now) {
    if (now < nextLineAt) return;
    nextLineAt = now + std::uniform_int_distribution(90'000, 240'000)(dice);
    constexpr int promotionEvery = 5;
    int lines = 0;
    server.Do([&](World& world) { lines = ++world.Of<SaidInTown>().lines; });
    if (lines % promotionEvery != 0) {
        const int remark = FirstRemark + (lines - lines / promotionEvery - 1) % Remarks;
        return server.Do([&](World& world) {
            if (User* speaker = WhoPlays(world, bot.cid)) SayInField(*speaker, remark);
        });
    }
    bot.Send(Protocol::REQUEST_PARTY_CREATE); // refused if the bot already has a party
    bot.Send(Protocol::REQUEST_PARTY_PROMOTE_CHAT);
}

namespace {
struct AskedVisitors {
    std::set<std::pair<int, int>> all; // the bot and the visitor
};
} // namespace

/// Whether the bot sends this visitor a friend request: only once, whatever the reply, and not before the visitor has
/// learned the basics.
static bool WouldAsk(Server& server, const FieldBot& bot, const std::string& name) {
    constexpr int settled = 5; // levels
    bool would = false;
    server.Do([&](World& world) {
        const Known known = FindCharacter(world, [&](const OwnedCharacter& each) { return each.name == name; });
        would = known && known.character->level >= settled &&
                world.Of<AskedVisitors>().all.emplace(bot.cid, known.character->cid).second;
    });
    return would;
}

static void AskVisitorsForFriendship(Server& server, FieldBot& bot) {
    for (const Bot::Message& each : bot.heard) {
        if (each.command != Protocol::RESULT_ENTER_FIELDMAP) continue;
        const std::string name = each.payload->GetGSObject("1")->GetGSObject("a")->GetString("n");
        if (WouldAsk(server, bot, name)) bot.Send(Protocol::FRIEND_REQUEST, Keys({{"3", name}}));
    }
}

/// A bot without a guild applies to guilds that are founded on its map.
static void ApplyToNewGuilds(FieldBot& bot) {
    const auto heard = bot.heard; // a copy, because Ask adds to `bot.heard`
    for (const Bot::Message& each : heard) {
        if (each.command != Protocol::GUILD_JOIN_BROADCAST || each.payload->GetString("2").empty()) continue;
        const auto found = bot.Ask(Protocol::GUILD_SEARCH, Keys({{"1", each.payload->GetString("2")}}));
        const Record guild = found->ContainsKey("1") ? found->GetGSObject("1") : nullptr;
        if (guild && guild->GetInt("mc") == each.payload->GetInt("1"))
            bot.Send(Protocol::GUILD_JOIN_REQUEST, Keys({{"1", guild->GetInt("1")}}));
        bot.Settle(); // waits for the replies, because nothing else does while the bot walks
    }
}

/// Whether a player on the bot's map is that close to `x`.
static bool HasPlayers(Server& server, const FieldBot& bot, int x, int distance) {
    bool has = false;
    server.Do([&](World& world) {
        for (User& each : world.users) {
            const Room* room = IsPlayer(each) ? Room::Find(each) : nullptr;
            has |= room && room->Member(bot.cid) && std::abs(PlayedBy(each).x - x) < distance;
        }
    });
    return has;
}

/// A player next to a bot may be about to ask it something.
static bool HasCompany(Server& server, const FieldBot& bot) { return HasPlayers(server, bot, bot.X(), 150); }

static void FollowDuels(FieldBot& bot, Duellist& duellist) {
    const auto heard = bot.heard; // a copy, because answering adds to `bot.heard`
    for (const Bot::Message& each : heard) duellist.Hear(bot, each);
}

TownBots::TownBots(Server& server) : server(server) {
    const auto collector = [](User& user, OwnedCharacter&) { CollectLooks(user.account->Of<CostumeBook>(), 5); };
    const Hero isa{.name = "Isa", .job = 3, .gender = 2, .level = 60, .x = 700, .y = StreetHeight,
                   .items = {{1633, 1, ITEM_POS::WEAPON}, {2264, 0, ITEM_POS::C_HELMET}, {2265, 0, ITEM_POS::C_ARMOR}},
                   .more = collector, .isResident = true};
    const Hero corin{.name = "Corin", .job = 4, .level = 60, .x = 1350, .y = StreetHeight,
                     .items = {{1634, 1, ITEM_POS::WEAPON}, {2267, 106, ITEM_POS::C_HELMET}, {2268, 106, ITEM_POS::C_ARMOR}},
                     .more = collector, .isResident = true};
    Manages([&] {
        const int cid = townBots.emplace_back(server, isa).cid;
        server.Do([cid](World& world) { SettleGuilds(world, cid); });
    });
    Manages([&] { townBots.emplace_back(server, corin); });
    for (TownBot& each : townBots)
        for (const TownBot& other : townBots) each.party.companions.insert(other.cid);
}

void TownBots::Step() {
    const long long now = Clock::SteadyUtcMilliseconds();
    townBots.remove_if([&](TownBot& each) { return !Manages([&] { Live(each, now); }); });
}

void TownBots::Live(TownBot& each, long long now) {
    const auto between = [this](int least, int most) { return std::uniform_int_distribution(least, most)(dice); };
    if (!each.direction) each.Settle();
    if (each.party.IsAway() || each.wedding.IsAway()) {
        each.direction = 0;
        each.FollowInvitations();
        return;
    }
    if (each.duellist.Fight(server, each, now)) {
        each.direction = 0;
        each.Settle();
        FollowDuels(each, each.duellist);
        each.FollowInvitations();
        return;
    }
    if (WasJoined(each)) {
        each.restsUntil = now + Offer;
        each.offersAt.reset();
    }
    if (each.direction && (each.goal - each.X()) * each.direction <= 0) {
        each.Stop();
        each.AcceptFriends();
        each.direction = 0;
        each.restsUntil = now + between(2000, 7000);
        if (++each.stops % 2 == 0 && !HasCompany(server, each)) each.offersAt = now + Arrival;
        TalkNowAndThen(each, now);
    } else if (each.offersAt && now >= *each.offersAt) {
        each.Ask(Protocol::REQUEST_SNS_MOTION, Keys({{"1", HighFive}}));
        each.offersAt = now + Renewal;
        if (!std::exchange(each.isOffering, true)) each.restsUntil = now + Offer;
    } else if (!each.direction && now >= each.restsUntil &&
               (each.isOffering || now >= each.restsUntil + Patience || !HasCompany(server, each))) {
        constexpr int beside = 50;
        int goal = 0;
        do {
            goal = Stops[between(0, std::ssize(Stops) - 1)];
            if (HasPlayers(server, each, goal, beside)) goal -= beside; // an NPC may be standing on the right
        } while (std::ranges::count(townBots, goal, &TownBot::goal));
        each.goal = goal;
        each.direction = each.goal < each.X() ? -1 : 1;
        each.isOffering = false;
        each.offersAt.reset();
        each.Walk(HORIZONTALINPUT{each.direction});
    }
    FollowDuels(each, each.duellist);
    AcceptInvitations(each);
    AnswerWhispers(server, each);
    AskVisitorsForFriendship(server, each);
    if (&each != &townBots.front()) ApplyToNewGuilds(each);
    each.FollowInvitations();
}
