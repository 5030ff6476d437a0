#include "sample/server/marriage/WeddingBot.h"

#include "engine/Clock.h"

static constexpr int Thinks = 3500, StrikeEvery = 900, Celebrates = 25'000, Waits = 60'000; // milliseconds

void WeddingBot::Step() {
    const auto heard = bot.heard; // a copy, because answering adds to `bot.heard`
    for (const Bot::Message& each : heard) Hear(each);
    const long long now = Clock::SteadyUtcMilliseconds();
    for (const Deed& each : std::vector(deeds))
        if (now >= each.due) {
            // so that the bot stops walking around the town
            isAway |= each.command == Protocol::MARRY_WEDDING_HALL_ENTER;
            bot.Send(each.command, each.payload);
        }
    std::erase_if(deeds, [now](const Deed& each) { return now >= each.due; });
    if (strikesAt && now >= strikesAt) Fight();
    if (leavesAt && now >= leavesAt) {
        leavesAt = 0;
        bot.Send(Protocol::MARRY_WEDDING_HALL_EXIT);
    }
}

void WeddingBot::Later(int milliseconds, const Protocol* command, const Record& payload) {
    deeds.push_back({Clock::SteadyUtcMilliseconds() + milliseconds, command, payload});
}

void WeddingBot::Fight() {
    strikesAt = Clock::SteadyUtcMilliseconds() + StrikeEvery;
    bot.StrikeMonsters(monsters, true);
}

void WeddingBot::Hear(const Bot::Message& message) {
    const GSObject& told = *message.payload;
    const auto is = [&](const Protocol* command) { return message.command == command && !told.ContainsKey("0"); };
    if (is(Protocol::MARRY_PROPOSE) && told.GetInt("4") == bot.cid)
        Later(Thinks, Protocol::MARRY_PROPOSE_RESPONSE, Keys({{"1", 0}, {"2", told.GetInt("2")}, {"3", true}}));
    if (is(Protocol::RESULT_DIVORCE_REQUEST)) Later(Thinks, Protocol::MARRY_DIVORCE_RESPONSE, Keys({{"1", true}}));
    if (is(Protocol::RESULT_WEDDING_HALL_INVITE) && !isAway)
        Later(Thinks, Protocol::MARRY_WEDDING_HALL_ENTER, Keys({{"1", told.GetInt("1")}, {"2", told.GetInt("2")}}));
    const bool isRefused = message.command == Protocol::MARRY_WEDDING_HALL_ENTER && told.ContainsKey("0");
    if (isRefused || is(Protocol::RESULT_WEDDING_HALL_CHANGE_SERVER)) isAway = false;
    if (is(Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO)) Enter(told);
    if (is(Protocol::RESULT_WEDDING_HALL_PROGRESS)) HearOfStep(told);
    if (is(Protocol::RESULT_ENTER_WEDDING_HALL)) {
        present.insert(CidOf(*told.GetGSObject("1")));
        SeeWhoIsThere();
    }
    if (is(Protocol::RESULT_EXIT_WEDDING_HALL)) {
        present.erase(told.GetInt("1"));
        SeeWhoIsThere();
    }
    if (is(Protocol::MARRY_WEDDING_HALL_EXIT)) Leave(told);
}

void WeddingBot::Enter(const GSObject& hall) {
    present.clear();
    for (const GSDataWrapper& each : *hall.GetGSArray("2")) present.insert(CidOf(*each.GetGSObject()));
    const GSObject& own = *hall.GetGSArray("2")->GetGSObject(hall.GetGSArray("2")->Size() - 1);
    bot.StandAt(static_cast<int>(own.GetFloat("x")), static_cast<int>(own.GetFloat("y")));
    const GSObject& wedding = *hall.GetGSObject("8");
    couple = {wedding.GetInt("3"), wedding.GetInt("5")};
    isBride = wedding.GetInt("5") == bot.cid;
    step = WeddingStep{hall.GetByte("9")};
    if (couple.erase(bot.cid)) Later(Thinks, Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", true}}));
    SeeWhoIsThere();
}

void WeddingBot::HearOfStep(const GSObject& told) {
    step = WeddingStep{told.GetByte("1")};
    if (told.ContainsKey("z")) {
        monsters.clear();
        for (ByteArray places(told.GetByteArray("z")->Bytes); places.BytesAvailable() >= 8; places.ReadInt())
            monsters.push_back(places.ReadInt());
    }
    strikesAt = step == WeddingStep::SpawnMonster ? Clock::SteadyUtcMilliseconds() + Thinks : 0;
    SeeWhoIsThere();
}

void WeddingBot::SeeWhoIsThere() {
    const long long now = Clock::SteadyUtcMilliseconds();
    const bool hasHosts = std::ranges::any_of(couple, [this](int cid) { return present.contains(cid); });
    const bool isOver = step == WeddingStep::FinishWedding;
    if (hasHosts && !isOver) leavesAt = 0;
    else if (!leavesAt) leavesAt = now + (isOver ? Celebrates : Waits);
    if (step == WeddingStep::ReadyBouquet && isBride && hasHosts)
        Later(2 * Thinks, Protocol::RESULT_WEDDING_HALL_BOUQUET, Keys({}));
}

void WeddingBot::Leave(const GSObject& way) {
    bot.StandAt(static_cast<int>(way.GetFloat("1")), static_cast<int>(way.GetFloat("2")));
    isAway = false;
    strikesAt = leavesAt = 0;
    deeds.clear();
}
