#include "engine/Clock.h"

#include "engine/Engine.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

struct ClockTest : testing::Test {
    void Frame(double seconds) {
        Clock::Advance(seconds);
        engine.Frame();
    }
    Engine engine;
};

TEST_F(ClockTest, HeldClockAdvancesExactlyAsTold) {
    while (Clock::RealTime() < 1e-5) continue;
    Clock::Hold();
    Frame(0.25);
    EXPECT_EQ(Clock::DeltaTime(), 0.25f);
    EXPECT_EQ(Clock::Time(), 0.25f);
}

TEST_F(ClockTest, ShortFramesStillCountAfterWeeks) {
    Clock::Hold();
    Frame(3e6);
    const double game = Clock::Time(), real = Clock::UnscaledTime();
    Frame(0.01);
    EXPECT_NEAR(Clock::Time() - game, 0.01, 1e-6);
    EXPECT_NEAR(Clock::UnscaledTime() - real, 0.01, 1e-6);
}

TEST_F(ClockTest, InvalidScalesKeepGameTimeFinite) {
    Clock::Hold();
    Frame(0);
    for (const float scale : {0.f, -1.f, NAN, INFINITY}) {
        Clock::SetScale(scale);
        Frame(0);
        Frame(0.01);
        ASSERT_TRUE(std::isfinite(Clock::Time())) << scale;
    }
}

} // namespace
