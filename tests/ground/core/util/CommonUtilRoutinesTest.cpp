/*
 * Runs the timed routines frame by frame and records in a string when their callbacks come. Run
 * adds a space before each frame, which moves the clock by 1, so a letter's place among the spaces
 * names its frame. A letter before the first space came from starting the routine.
 */
#include "ground/core/util/CommonUtilRoutines.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"

#include <gtest/gtest.h>

namespace {

class CommonUtilRoutinesTest : public testing::Test {
protected:
    CommonUtilRoutinesTest() { Clock::Hold(); }
    std::function<void()> Say(char letter) {
        return [this, letter] { seen += letter; };
    }
    std::string Run(Routine routine, int frames) {
        seen.clear();
        runner->StartRoutine(routine);
        for (int i = 0; i < frames; i++) {
            seen += ' ';
            Clock::Advance(1);
            engine.Frame();
        }
        return seen;
    }
    struct Runner : Component {};
    // Declared before the runner, so the engine exists when the runner's object is created and
    // outlives the reference to it.
    Engine engine;
    std::string seen;
    Ref<Runner> runner = SceneObject::Create("runner")->Add<Runner>();
};

TEST_F(CommonUtilRoutinesTest, RunAfterAndDuringATime) {
    EXPECT_EQ(Run(CommonUtil::ExecuteAfterTime(2, Say('a')), 3), "  a ");
    EXPECT_EQ(Run(CommonUtil::ExecuteContinueTime(0, Say('c')), 2), "c  ");
    Clock::SetScale(0); // stops only game time
    EXPECT_EQ(Run(CommonUtil::ExecuteContinueTime(2, Say('c')), 4), "c c c  ");
}

TEST_F(CommonUtilRoutinesTest, WaitForAConditionOrTheLimit) {
    int asked = 0;
    EXPECT_EQ(Run(CommonUtil::CheckConditionLimitTime(
                      4, [&] { return ++asked == 1; }, Say('t')),
                  6),
              "      ");
    EXPECT_EQ(asked, 1);
    // The counter goes on from 1, so the condition is asked at 2, 3 and 4 and doesn't reach 5; the
    // callback comes in the third frame.
    EXPECT_EQ(Run(CommonUtil::CheckConditionLimitTime(
                      2, [&] { return ++asked == 5; }, Say('t')),
                  4),
              "   t ");
    EXPECT_EQ(asked, 4); // the time limit is reached first
}

} // namespace
