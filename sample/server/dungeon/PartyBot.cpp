#include "sample/server/dungeon/PartyBot.h"

#include "engine/Clock.h"
#include "features/dungeon/party/DungeonMember.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/net/ResultCode.h"
#include "sample/files/SampleTables.h"

static constexpr int StrikeEvery = 1000, LooksEvery = 100, SetsOff = 700, LeavesFirstBlow = 12'000, Thinks = 1500,
                     Returns = 12'000, WaitsForHim = 60'000; // milliseconds

void PartyBot::Step() {
    const long long now = Clock::SteadyUtcMilliseconds();
    const auto isDue = [now](long long& time) { return time && now >= time && std::exchange(time, 0); };
    if (fights && isDue(strikesAt)) Fight();
    if (isDue(picksAt)) Pick();
    if (isDue(returnsAt)) bot.Send(Protocol::DUNGEON_READY_CLIENT);
    for (size_t i = 0; i < bot.heard.size(); i++) Hear(Bot::Message(bot.heard[i])); // walking adds messages
    if (isDue(leavesAt) && IsLeftBehind()) GoBack();
}

void PartyBot::Hear(const Bot::Message& message) {
    const GSObject& told = *message.payload;
    const long long now = Clock::SteadyUtcMilliseconds();
    const auto is = [&](const Protocol* command) { return message.command == command; };
    if (is(Protocol::RESULT_DUNGEON_REQUEST_FRIEND) && !isAway)
        bot.Send(Protocol::REQUEST_DUNGEON_ACCEPT_INVITE,
                 Keys({{"1", told.GetInt("4")}, {"2", told.GetInt("2")}, {"5", told.GetInt("5")}}));
    if (is(Protocol::REQUEST_CONSUME_HP_ITEM) && told.ContainsKey("5")) wounds -= told.GetInt("5");
    if (is(Protocol::RESULT_REVIVAL_PLAYER) && (told.GetInt("1") == bot.cid || told.ContainsKey("3"))) wounds = 0;
    if (is(Protocol::RESULT_DUNGEONMAP_ALL_CHARINFO)) {
        wounds = 0;
        if (!std::exchange(isAway, true)) outside = {bot.X(), bot.y};
        firstMap = nextMap = told.GetInt("7");
        const std::vector<int> places = told.GetIntArray("8");
        place = static_cast<int>(std::ranges::find(places, bot.cid) - places.begin());
        others.clear();
        for (const GSDataWrapper& each : *told.GetGSArray("2")) others.insert(CidOf(*each.GetGSObject()));
        bot.Send(Protocol::DUNGEON_READY_CLIENT);
    }
    if (is(Protocol::RESULT_ENTER_DUNGEONMAP)) others.insert(CidOf(*told.GetGSObject("1")));
    if (is(Protocol::RESULT_DUNGEON_LOAD)) HearOfStage(told);
    if (is(Protocol::RESULT_MONSTER_SENDDATA) && told.ContainsKey("1"))
        for (const GSDataWrapper& each : *told.GetGSArray("1")) HearOfMonster(*each.GetGSObject());
    if (is(Protocol::REQUEST_FIELD_MOVE_USER)) HearOfStep(told);
    if (is(Protocol::REQUEST_ATTACK_FIELD_MONSTER) && !told.ContainsKey("0")) HearOfBlow(told);
    if (is(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE) && (!told.ContainsKey("1") || told.GetInt("1") == 0)) {
        fights = true;
        strikesAt = now + SetsOff;
        leadsAt = now + LeavesFirstBlow;
    }
    if (is(Protocol::RESULT_DUNGEONROOM_CHANGESTAGE)) {
        monsters.clear();
        nextMap = SampleTable<&DungeonData::dungeon_id>().Find(told.GetInt("1"))->map_index;
    }
    if (is(Protocol::RESULT_DUNGEONROOM_ENDSTAGE)) {
        fights = false;
        Head(HORIZONTALINPUT::NONE);
        wounds = 0;
        nextMap = firstMap;
        card = firstChoice;
        isToPick = true;
        returnsAt = now + Returns;
    }
    if (is(Protocol::REQUEST_CHOICE_DUNGEON_REWARD)) HearOfPick(told);
    if (is(Protocol::RESULT_EXIT_DUNGEONMAP)) {
        others.erase(told.GetInt("1"));
        if (IsLeftBehind()) leavesAt = now + (told.ContainsKey("k") ? WaitsForHim : 0);
    }
}

/// The bot waits until a player has picked a card, because players see the cards only after the fireworks.
void PartyBot::HearOfPick(const GSObject& told) {
    const long long now = Clock::SteadyUtcMilliseconds();
    const bool wasTaken = told.ContainsKey("0");
    if (!wasTaken && told.GetInt("1") == bot.cid) isToPick = false;
    if (isToPick && !picksAt) picksAt = now + (wasTaken ? Thinks / 5 : Thinks);
}

void PartyBot::HearOfStage(const GSObject& told) {
    fights = false;
    monsters.clear();
    struck.clear();
    for (ByteArray positions(told.GetByteArray("z")->Bytes); positions.BytesAvailable() >= 8; positions.ReadShort()) {
        const int key = positions.ReadInt();
        monsters[key] = positions.ReadShort();
    }
    const MapInfoData& map = *SampleTable<&MapInfoData::Map>().Find(nextMap);
    bot.StandAt(DungeonMember::StartX(map.base_x, place), map.base_y);
    leader = {map.base_x};
    heading = HORIZONTALINPUT::NONE;
    bot.Send(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, Keys({{"1", nextMap}}));
}

void PartyBot::HearOfMonster(const GSObject& told) {
    if (told.ContainsKey("2")) HearOfWounds(*told.GetGSArray("2"));
    if (!told.ContainsKey("1")) return;
    ByteArray record(told.GetByteArray("1")->Bytes);
    record.ReadByte(); // the monster's action
    const int key = record.ReadInt();
    monsters[key] = record.ReadInt();
}

void PartyBot::HearOfWounds(const GSArray& blow) {
    constexpr int percentToBear = 50;
    const int life = bot.joined->GetGSObject("1")->GetInt("7"); // the bot's full health, with which it joined
    for (const GSDataWrapper& each : blow) {
        ByteArray entry(each.GetByteArray()->Bytes);
        constexpr auto damageToPlayer = static_cast<uint8_t>(AttackPacketType::Player);
        if (entry.ReadByte() == damageToPlayer && entry.ReadInt() == bot.cid) wounds += entry.ReadInt();
    }
    if (wounds > life * percentToBear / 100) bot.Send(Protocol::REQUEST_CONSUME_HP_ITEM, Keys({{"1", uint8_t{1}}}));
}

void PartyBot::HearOfStep(const GSObject& told) {
    ByteArray bytes(told.GetByteArray("1")->Bytes);
    if (!IsPlayers(bytes.ReadInt())) return;
    const MovementPacket step(bytes);
    leader = {step.posx, step.hInput, Clock::SteadyUtcMilliseconds()};
    leadsAt = leader.since + LeavesFirstBlow;
}

/// If a monster was attacked but isn't in the list of hit ones, it is dead.
void PartyBot::HearOfBlow(const GSObject& told) {
    const int striker = told.GetInt("5");
    std::set<int> hurt;
    for (const GSDataWrapper& each : *told.GetGSArray("3")) {
        ByteArray entry(each.GetByteArray()->Bytes);
        constexpr auto damageToMonster = static_cast<uint8_t>(AttackPacketType::Monster);
        if (entry.ReadByte() != damageToMonster) continue;
        const int key = entry.ReadInt();
        hurt.insert(key);
        entry.ReadInt(); // the damage
        if (entry.ReadShort() & static_cast<int>(eDamageCondition::Dead)) monsters.erase(key);
    }
    if (IsPlayers(striker)) leader = {ByteArray(told.GetByteArray("4")->Bytes).ReadInt()};
    if (IsPlayers(striker) && !hurt.empty()) {
        struck.insert(hurt.begin(), hurt.end());
        leadsAt = Clock::SteadyUtcMilliseconds() + LeavesFirstBlow;
    }
    if (striker == bot.cid)
        for (const int target : targets)
            if (!hurt.contains(target)) monsters.erase(target);
}

void PartyBot::Head(HORIZONTALINPUT direction) {
    if (std::exchange(heading, direction) == direction) return;
    direction == HORIZONTALINPUT::NONE ? bot.Stop() : bot.Walk(direction);
}

/// Keeps the distance to `x` between `nearest` and `farthest`. Each bot has its own distance, to avoid overlaps.
void PartyBot::GoTo(int x, int farthest, int nearest) {
    constexpr int apart = 50;
    const auto place = std::distance(companions.begin(), companions.find(bot.cid));
    const int distance = std::abs(x - bot.X()) - apart * static_cast<int>(place);
    const int slack = heading == HORIZONTALINPUT::NONE ? 0 : 40; // once walking, a bot continues a bit further
    const int inwards = x >= bot.X() ? 1 : -1;
    Head(distance > farthest - slack  ? HORIZONTALINPUT{inwards}
         : distance < nearest + slack ? HORIZONTALINPUT{-inwards}
                                      : HORIZONTALINPUT::NONE);
}

void PartyBot::Fight() {
    constexpr int besideFoe = 90, besideHim = 130, notInHisWay = 40, anywhere = -1000; // pixels
    const long long now = Clock::SteadyUtcMilliseconds();
    strikesAt = now + LooksEvery;
    const auto rank = [&, x = bot.X()](const auto& each) {
        const bool isLeftToHim = now < leadsAt && !struck.contains(each.first);
        return std::pair(isLeftToHim, std::abs(each.second - x));
    };
    const auto next = std::ranges::min_element(monsters, {}, rank);
    if (next == monsters.end() || rank(*next).first) return GoTo(leader.XAt(now), besideHim, notInHisWay);
    GoTo(next->second, besideFoe, anywhere);
    if (heading != HORIZONTALINPUT::NONE) return;
    strikesAt = now + StrikeEvery;
    targets = {next->first};
    bot.StrikeMonsters(targets, next->second >= bot.X());
}

void PartyBot::Pick() {
    if (card < 8) bot.Send(Protocol::REQUEST_CHOICE_DUNGEON_REWARD, Keys({{"1", static_cast<uint8_t>(card++)}}));
}

void PartyBot::GoBack() {
    isAway = fights = isToPick = false;
    heading = HORIZONTALINPUT::NONE;
    bot.StandAt(outside.x, outside.y);
    picksAt = returnsAt = strikesAt = leavesAt = 0;
    bot.Send(Protocol::REQUEST_OUT_MULTI_DUNGEON);
}
