#include "sample/server/User.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/WelcomeVeteran.h"
#include "tests/support/OnlineTest.h"
struct ScratchTest : OnlineTest {};
TEST_F(ScratchTest, Figures) {
    const auto tell = [&](const char* who, int cid) {
        server.Do([&](World& world) {
            User& user = *WhoPlays(world, cid);
            const Figures f(PlayedBy(user));
            printf("%-14s job %d level %d: attack %d (%d-%d) crit %d x%d hp %d def %d acc %d eva %d\n", who, PlayedBy(user).job,
                   PlayedBy(user).level, f.attack, f.minDamage, f.maxDamage, f.criticalChance, f.criticalDamage, f.hp, f.defence,
                   f.accuracy, f.evasion);
        });
    };
    for (const uint8_t job : {1, 2, 3, 4})
        for (const int16_t level : {1, 5, 10, 12, 20, 30, 40, 50, 60, 80}) {
            const FieldBot bot(server, {.name = "B" + std::to_string(job) + "x" + std::to_string(level), .job = job, .level = level, .map = 102});
            tell("plain", bot.cid);
        }
    const FieldBot v(server, Veteran());
    tell("veteran", v.cid);
}
