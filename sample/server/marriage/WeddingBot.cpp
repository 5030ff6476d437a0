#include "sample/server/marriage/WeddingBot.h"

#include "engine/Clock.h"
#include "features/marriage/ceremony/WeddingStep.h"
#include "sample/server/Packed.h"

static constexpr int Thinks = 3500, StrikeEvery = 900, Celebrates = 25'000; // milliseconds
static constexpr int BasicAttack = 172;

void WeddingBot::Step() {
    const auto heard = bot.heard; // answering adds to it
    for (const Bot::Message& each : heard) Hear(each);
    const long long now = Clock::UtcMilliseconds();
    for (const Deed& each : std::vector(deeds))
        if (now >= each.due) {
            isAway |= each.command == Protocol::MARRY_WEDDING_HALL_ENTER; // it must take no more steps in the town
            bot.Send(each.command, each.payload);
        }
    std::erase_if(deeds, [now](const Deed& each) { return now >= each.due; });
    if (strikesAt && now >= strikesAt) Fight();
}

void WeddingBot::Later(int milliseconds, const Protocol* command, const Record& payload) {
    deeds.push_back({Clock::UtcMilliseconds() + milliseconds, command, payload});
}

void WeddingBot::Fight() {
    strikesAt = Clock::UtcMilliseconds() + StrikeEvery;
    bot.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Keys({{"1", uint8_t{0}},
                                                           {"2", BasicAttack},
                                                           {"3", monsters},
                                                           {"4", Packed(bot.X(), -bot.y, true)},
                                                           {"6", uint8_t{0}}}));
}

void WeddingBot::Hear(const Bot::Message& message) {
    using enum WeddingStep;
    const GSObject& told = *message.payload;
    const auto is = [&](const Protocol* command) { return message.command == command && !told.ContainsKey("0"); };
    if (is(Protocol::MARRY_PROPOSE) && told.GetInt("4") == bot.cid)
        Later(Thinks, Protocol::MARRY_PROPOSE_RESPONSE, Keys({{"1", 0}, {"2", told.GetInt("2")}, {"3", true}}));
    if (is(Protocol::RESULT_DIVORCE_REQUEST)) Later(Thinks, Protocol::MARRY_DIVORCE_RESPONSE, Keys({{"1", true}}));
    if (is(Protocol::RESULT_WEDDING_HALL_INVITE) && !isAway)
        Later(Thinks, Protocol::MARRY_WEDDING_HALL_ENTER, Keys({{"1", told.GetInt("1")}, {"2", told.GetInt("2")}}));
    const bool isRefused = message.command == Protocol::MARRY_WEDDING_HALL_ENTER && told.ContainsKey("0");
    if (isRefused || is(Protocol::RESULT_WEDDING_HALL_CHANGE_SERVER)) isAway = false;
    if (is(Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO)) {
        const GSArray& guests = *told.GetGSArray("2");
        const GSObject& own = *guests.GetGSObject(guests.Size() - 1);
        bot.StandAt(static_cast<int>(own.GetFloat("x")), static_cast<int>(own.GetFloat("y")));
        const GSObject& wedding = *told.GetGSObject("8");
        const int groom = wedding.GetInt("3"), bride = wedding.GetInt("5");
        partner = bot.cid == groom ? bride : bot.cid == bride ? groom : 0;
        if (partner) Later(Thinks, Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", true}}));
    }
    if (is(Protocol::RESULT_WEDDING_HALL_PROGRESS)) {
        const WeddingStep step{told.GetByte("1")};
        if (told.ContainsKey("z")) {
            monsters.clear();
            for (ByteArray places(told.GetByteArray("z")->Bytes); places.BytesAvailable() >= 8; places.ReadInt())
                monsters.push_back(places.ReadInt());
        }
        strikesAt = step == SpawnMonster ? Clock::UtcMilliseconds() + Thinks : 0;
        if (step == ReadyBouquet && partner) Later(2 * Thinks, Protocol::RESULT_WEDDING_HALL_BOUQUET, Keys({}));
        if (step == FinishWedding) Later(Celebrates, Protocol::MARRY_WEDDING_HALL_EXIT, Keys({}));
    }
    if (is(Protocol::RESULT_EXIT_WEDDING_HALL) && partner && told.GetInt("1") == partner)
        Later(Celebrates, Protocol::MARRY_WEDDING_HALL_EXIT, Keys({}));
    if (is(Protocol::MARRY_WEDDING_HALL_EXIT)) {
        bot.StandAt(static_cast<int>(told.GetFloat("1")), static_cast<int>(told.GetFloat("2")));
        isAway = false;
        strikesAt = 0;
        deeds.clear();
    }
}
