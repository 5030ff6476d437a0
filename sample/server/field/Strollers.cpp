#include "sample/server/field/Strollers.h"

#include "engine/Clock.h"

static constexpr int StreetLeft = 420, StreetRight = 1640, StreetHeight = 800;

Strollers::Strollers(Server& server) {
    strollers.emplace_back(server, Hero{.name = "Isa", .job = 3, .gender = 2, .level = 12, .x = 700, .y = StreetHeight});
    strollers.emplace_back(server, Hero{.name = "Corin", .job = 4, .level = 7, .x = 1350, .y = StreetHeight});
}

void Strollers::Step() {
    const auto between = [this](int least, int most) { return std::uniform_int_distribution(least, most)(dice); };
    const long long now = Clock::UtcMilliseconds();
    for (Stroller& each : strollers) {
        if (each.direction && (each.goal - each.X()) * each.direction <= 0) {
            each.Stop();
            each.direction = 0;
            each.restsUntil = now + between(2000, 7000);
        } else if (!each.direction && now >= each.restsUntil) {
            each.goal = between(StreetLeft, StreetRight);
            each.direction = each.goal < each.X() ? -1 : 1;
            each.Walk(HORIZONTALINPUT{each.direction});
        }
        each.heard.clear();
    }
}
