/*
 * Checks timers that run on scaled game time in fixed steps. Steps moves the clock by exactly one
 * fixed step per frame and writes a space after each, so the position of a letter tells in which
 * step its timer called. Timers are enlisted first and then observed through that text.
 */
#include "ground/core/time/TimeScheduler.h"

#include "engine/Clock.h"
#include "engine/Engine.h"

#include <gtest/gtest.h>

namespace {

class TimeSchedulerTest : public testing::Test {
protected:
    TimeSchedulerTest() {
        Clock::Hold();
        Clock::SetFixedStep(0.25f);
    }
    std::function<void()> Say(char letter) {
        return [this, letter] { seen += letter; };
    }
    std::string Steps(int count) {
        seen.clear();
        for (int i = 0; i < count; i++) {
            Clock::Advance(0.25);
            engine.Frame();
            seen += ' ';
        }
        return seen;
    }
    Engine engine;
    std::string seen;
    Ref<TimeScheduler> scheduler = TimeScheduler::Instance();
};

TEST_F(TimeSchedulerTest, SingleTimersEndInOrderOnTheGameClock) {
    scheduler->EnlistSingleTimer(0.5f, Say('b'));
    scheduler->EnlistSingleTimer(0.4f, Say('a'));
    scheduler->DelistSingleTimer(scheduler->EnlistSingleTimer(0.3f, Say('x')));
    Clock::SetScale(0);
    EXPECT_EQ(Steps(3), "   ");
    Clock::SetScale(1);
    // With a step of 0.25, both 0.4 and 0.5 are reached in the second step, and the earlier end
    // goes first despite being enlisted later.
    EXPECT_EQ(Steps(3), " ab  ");
}

TEST_F(TimeSchedulerTest, OnlyTheFinishedTimerIsRemoved) {
    // A negative duration ends at once, so n appears in the same step, even before b.
    scheduler->EnlistSingleTimer(0.2f, [&] { scheduler->EnlistSingleTimer(-1, Say('n')); });
    scheduler->EnlistSingleTimer(0.2f, Say('b'));
    const auto repeat = scheduler->EnlistRepeatTimer(0.5f, 9, Say('x'), nullptr);
    scheduler->EnlistRepeatTimer(
        0.4f, 9,
        [&] {
            scheduler->EnlistRepeatTimer(0.1f, 9, Say('r'), nullptr);
            // Both timers are due in the second step. The one of 0.4 goes first and removes the
            // other, so x never appears, while the new r waits for the third step.
            scheduler->DelistRepeatTimer(repeat);
        },
        nullptr);
    EXPECT_EQ(Steps(4), "nb  r  ");
}

TEST_F(TimeSchedulerTest, RepeatingTimersCallTheirIntervals) {
    scheduler->EnlistRepeatTimer(0.9f, 0.45f, Say('e'), Say('i'));
    // The interval is called at the start and after 0.45, and the end at 0.9 falls into the fourth
    // step without an interval call.
    EXPECT_EQ(Steps(5), "i i  e  ");
    scheduler->EnlistRepeatTimer(0.9f, 0.45f, Say('e'), Say('i'), true, true);
    // With both flags the call at the start is dropped and one is made just before the end.
    EXPECT_EQ(Steps(5), " i  ie  ");
}

} // namespace
