#include "sample/server/field/Strollers.h"

#include "engine/Clock.h"
#include "sample/server/field/Room.h"

#include <algorithm>

static constexpr int StreetHeight = 800;
static constexpr int Stops[] = {420, 710, 1010, 1350, 1500, 1640}; // where they stand in front of no townsperson
static constexpr int16_t HighFive = 10001;
static constexpr int Arrival = 1000, Offer = 10'000; // milliseconds; one who still seems to walk plays no motion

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

Strollers::Strollers(Server& server) {
    strollers.emplace_back(server, Hero{.name = "Isa", .job = 3, .gender = 2, .level = 60, .x = 700, .y = StreetHeight});
    strollers.emplace_back(server, Hero{.name = "Corin", .job = 4, .level = 60, .x = 1350, .y = StreetHeight});
}

void Strollers::Step() {
    const auto between = [this](int least, int most) { return std::uniform_int_distribution(least, most)(dice); };
    const long long now = Clock::UtcMilliseconds();
    for (Stroller& each : strollers) {
        if (!each.direction) each.Settle();
        if (WasJoined(each)) each.restsUntil = now + Offer;
        if (each.direction && (each.goal - each.X()) * each.direction <= 0) {
            each.Stop();
            each.direction = 0;
            each.restsUntil = now + between(2000, 7000);
            if (++each.stops % 2 == 0) each.offersAt = now + Arrival;
        } else if (each.offersAt && now >= *each.offersAt) {
            each.Ask(Protocol::REQUEST_SNS_MOTION, Keys({{"1", HighFive}}));
            each.offersAt.reset();
            each.restsUntil = now + Offer;
        } else if (!each.direction && now >= each.restsUntil) {
            int goal = 0;
            do goal = Stops[between(0, std::ssize(Stops) - 1)];
            while (std::ranges::count(strollers, goal, &Stroller::goal));
            each.goal = goal;
            each.direction = each.goal < each.X() ? -1 : 1;
            each.Walk(HORIZONTALINPUT{each.direction});
        }
        AcceptInvitations(each);
        each.heard.clear();
    }
}
