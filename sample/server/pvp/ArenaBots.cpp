#include "sample/server/pvp/ArenaBots.h"

#include "engine/Clock.h"
#include "sample/server/Server.h"
#include "sample/server/pvp/Match.h"

// In milliseconds
static constexpr long long NewFoeEvery = 6000; // also how often a dead bot asks to revive
static constexpr long long Grace = 12'000;     // for new arrivals, who may still be loading

/// A match lasts only two minutes, so the bots hit hard.
static void Sharpen(User&, OwnedCharacter& gladiator) {
    for (OwnedItem& item : gladiator.items)
        if (item.position == ITEM_POS::WEAPON) item.grinding = 200;
}

ArenaBots::ArenaBots(Server& server) : server(server) {
    // The bots wait on the bank of Mirror Pond.
    constexpr int pond = 104, bank = 1184;
    const struct {
        const char* name;
        uint8_t job;
        int x, reach;
    } fighters[] = {{"Ragna", 1, 700, 45}, {"Tycho", 2, 1250, 95}, {"Veshti", 1, 2300, 145}};
    for (const auto& [name, job, x, reach] : fighters) {
        const Hero hero{.name = name, .job = job, .level = 60, .map = pond, .x = x, .y = bank, .more = Sharpen,
                        .isResident = true};
        Manages([&] {
            ArenaBot& each = bots.emplace_back(server, hero);
            each.brawler.reach = reach;
            each.AcceptFriends(); // friend requests that arrived while the world was stopped
        });
    }
}

void ArenaBots::ArenaBot::Enter() {
    Ask(Protocol::REQUEST_OPEN_INFO_PVP);
    const Payload start = Ask(Protocol::REQUEST_START_FREEPVP);
    if (!start->ContainsKey("t")) return;
    team = start->ContainsKey("f") ? start->GetInt("f") : 0;
    endsAt = Clock::SteadyUtcMilliseconds() + start->GetLong("t");
    foe = 0;
    teamOf.clear();
    const Payload arena = Await(Protocol::RESULT_PVPMAP_ALL_CHARINFO);
    for (const GSDataWrapper& each : *arena->GetGSArray("2"))
        Hear({Protocol::RESULT_ENTER_PVPMAP, Keys({{"1", each.GetGSObject()}})});
}

void ArenaBots::ArenaBot::Hear(const Bot::Message& message) {
    const GSObject& told = *message.payload;
    brawler.Watch(message);
    if (message.command == Protocol::ID_CHAT_MESSAGE && told.ContainsKey("7")) AcceptFriends(); // a friend request
    if (message.command == Protocol::RESULT_ENTER_PVPMAP) {
        const GSObject& other = *told.GetGSObject("1");
        ByteArray look(other.GetGSObject("a")->GetByteArray("1")->Bytes);
        look.ReadInt(); // the account id
        const int who = look.ReadInt();
        teamOf[who] = other.GetInt("f");
        fairFrom[who] = Clock::SteadyUtcMilliseconds() + Grace;
    }
    if (message.command == Protocol::RESULT_EXIT_PVPMAP) teamOf.erase(told.GetInt("1"));
    if (message.command == Protocol::REQUEST_MOVE_FIELD_PORTAL && told.GetInt("4") == cid)
        StandAt(static_cast<int>(told.GetFloat("1")), static_cast<int>(told.GetFloat("2")));
}

void ArenaBots::ArenaBot::Leave() {
    endsAt = 0;
    Ask(Protocol::REQUEST_END_FREEPVP);
    const Payload out = Ask(Protocol::REQUEST_OUT_FREE_PVP_DUNGEON);
    if (out->ContainsKey("1")) StandAt(static_cast<int>(out->GetFloat("1")), static_cast<int>(out->GetFloat("2")));
}

void ArenaBots::Step() {
    const long long now = Clock::SteadyUtcMilliseconds();
    bool isWanted = false;
    server.Do([&](World& world) { isWanted = Match::HasGuest(world, bots.size()); });
    bots.remove_if([&](ArenaBot& each) { return !Manages([&] { Live(each, now, isWanted); }); });
}

void ArenaBots::Live(ArenaBot& each, long long now, bool isWanted) {
    if (!each.endsAt && isWanted) each.Enter();
    each.Settle();
    for (const Bot::Message& message : std::exchange(each.heard, {})) each.Hear(message);
    if (!each.endsAt) return;
    if (now >= each.endsAt) each.Leave();
    else Fight(each, now);
}

void ArenaBots::Fight(ArenaBot& each, long long now) {
    const bool isAlive = IsAlive(each.cid);
    if (now >= each.choosesAt) {
        each.choosesAt = now + NewFoeEvery;
        if (!isAlive) each.Send(Protocol::REQUEST_PVP_REVIVAL_PLAYER, Keys({{"1", 0}}));
        each.foe = FoeOf(each, now);
    }
    if (isAlive && each.foe) each.brawler.Fight(each, each.foe, now);
    else Brawler::Rest(each);
}

/// Prefers players whom no bot attacks. Otherwise the bots may all fight each other where no player sees them.
int ArenaBots::FoeOf(const ArenaBot& bot, long long now) {
    std::vector<int> foes, lonely;
    for (const auto& [other, side] : bot.teamOf) {
        if ((bot.team && side == bot.team) || now < bot.fairFrom.at(other) || !IsAlive(other)) continue;
        foes.push_back(other);
        const auto isOrAttacks = [&](const ArenaBot& each) {
            return each.cid == other || (&each != &bot && each.foe == other);
        };
        if (std::ranges::none_of(bots, isOrAttacks)) lonely.push_back(other);
    }
    const auto& choice = lonely.empty() ? foes : lonely;
    return choice.empty() ? 0 : choice[dice() % choice.size()];
}

bool ArenaBots::IsAlive(int cid) {
    bool isAlive = false;
    server.Do([&](World& world) {
        User* user = WhoPlays(world, cid);
        isAlive = user && PlayedBy(*user).hp > 0;
    });
    return isAlive;
}
