#include "tests/playable/hour/Newcomer.h"

namespace {

class FirstHourTest : public Newcomer, public testing::WithParamInterface<const char*> {};

TEST_P(FirstHourTest, LeadsToLevelTen) {
    Play([this] {
        MakeHero(GetParam());
        PlayUntil([] { return Level() >= 10; });
    });
}
INSTANTIATE_TEST_SUITE_P(, FirstHourTest, testing::Values("Warrior", "Knight", "Wizard", "Explorer"),
                         [](const auto& hour) { return std::string(hour.param); });

TEST_F(Newcomer, SlowPlayerStillProgresses) {
    manner = Manner::Dawdles;
    Play([this] {
        MakeHero("Wizard");
        PlayUntil([] { return Level() >= 10; });
        EXPECT_GT(falls, 0);
    });
}

} // namespace
