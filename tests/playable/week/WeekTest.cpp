#include "sample/server/field/Veteran.h"
#include "tests/playable/week/Week.h"

namespace {

class WeekTest : public Week {};

TEST_F(WeekTest, Trial) {
    Hero hero = Veteran();
    hero.dailyGifts = true;
    Join(hero);
    std::cout << "day 1: " << testing::PrintToString(Greetings()) << std::endl;
    ExpectSamePossessions();
    for (int day = 2; day <= 4; day++) {
        Sleep(24);
        PlayOn();
        std::cout << "day " << day << ": " << testing::PrintToString(Greetings()) << std::endl;
        ExpectSamePossessions();
        Picture("week-" + std::to_string(day));
    }
}

} // namespace
