#include "sample/server/dungeon/PartyBot.h"

#include "engine/Clock.h"
#include "ground/net/ResultCode.h"
#include "sample/server/Packed.h"

static constexpr int StrikeEvery = 900, Thinks = 1500, Returns = 12'000; // milliseconds
static constexpr int BasicAttack = 172;

void PartyBot::Step() {
    for (size_t i = 0; i < bot.heard.size(); i++) Hear(Bot::Message(bot.heard[i]));
    const long long now = Clock::UtcMilliseconds();
    const auto isDue = [now](long long& time) { return time && now >= time && std::exchange(time, 0); };
    if (fights && isDue(strikesAt)) Fight();
    if (isDue(picksAt)) Pick();
    if (isDue(returnsAt)) bot.Send(Protocol::DUNGEON_READY_CLIENT);
}

void PartyBot::Hear(const Bot::Message& message) {
    const GSObject& told = *message.payload;
    const long long now = Clock::UtcMilliseconds();
    const auto is = [&](const Protocol* command) { return message.command == command; };
    if (is(Protocol::RESULT_DUNGEON_REQUEST_FRIEND) && !isAway)
        bot.Send(Protocol::REQUEST_DUNGEON_ACCEPT_INVITE,
                 Keys({{"1", told.GetInt("4")}, {"2", told.GetInt("2")}, {"5", told.GetInt("5")}}));
    if (is(Protocol::RESULT_DUNGEONMAP_ALL_CHARINFO)) {
        isAway = true;
        bot.Send(Protocol::DUNGEON_READY_CLIENT);
    }
    if (is(Protocol::RESULT_DUNGEON_LOAD)) {
        monsters.clear();
        for (ByteArray positions(told.GetByteArray("z")->Bytes); positions.BytesAvailable() >= 8; positions.ReadInt())
            monsters.push_back(positions.ReadInt());
        bot.Send(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, Keys({{"1", 0}}));
    }
    if (is(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE) && (!told.ContainsKey("1") || told.GetInt("1") == 0)) {
        fights = true;
        strikesAt = now + Thinks;
    }
    if (is(Protocol::RESULT_DUNGEONROOM_CHANGESTAGE)) fights = false;
    if (is(Protocol::RESULT_DUNGEONROOM_ENDSTAGE)) {
        fights = false;
        card = firstChoice;
        picksAt = now + Thinks;
        returnsAt = now + Returns;
    }
    if (is(Protocol::REQUEST_CHOICE_DUNGEON_REWARD) && told.ContainsKey("0")) picksAt = now + Thinks / 5;
    if (is(Protocol::RESULT_EXIT_DUNGEONMAP)) GoBack();
}

void PartyBot::Fight() {
    strikesAt = Clock::UtcMilliseconds() + StrikeEvery;
    bot.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER,
             Keys({{"1", uint8_t{0}}, {"2", BasicAttack}, {"3", monsters}, {"4", Packed(bot.X(), -bot.y, true)},
                   {"6", uint8_t{0}}}));
}

void PartyBot::Pick() {
    if (card < 8) bot.Send(Protocol::REQUEST_CHOICE_DUNGEON_REWARD, Keys({{"1", static_cast<uint8_t>(card++)}}));
}

void PartyBot::GoBack() {
    isAway = fights = false;
    picksAt = returnsAt = strikesAt = 0;
    bot.Send(Protocol::REQUEST_OUT_MULTI_DUNGEON);
}
