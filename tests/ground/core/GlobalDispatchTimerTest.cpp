/*
 * Runs timed jobs through real engine frames on a held clock and compares the letters they write.
 * A test pushes jobs, moves the clock by calling Frame, and reads back which jobs ran and in what
 * order. Time passes only through these calls, so due times can be hit exactly. The cases cover
 * ordering, removal, jobs bound to scene objects, repeating and grouped tasks, and replacement of
 * the timer itself.
 */
#include "ground/core/time/GlobalDispatchTimer.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Scene.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gtest/gtest.h>

namespace {

class GlobalDispatchTimerTest : public testing::Test {
protected:
    GlobalDispatchTimerTest() { Clock::Hold(); }
    std::function<void()> Say(char letter) {
        return [this, letter] { seen += letter; };
    }
    // Clears the record first, so the result holds only what ran in this one frame.
    std::string Frame(double seconds) {
        seen.clear();
        Clock::Advance(seconds);
        engine.Frame();
        return seen;
    }
    std::string Frames(std::initializer_list<double> lengths) {
        std::string all;
        for (double seconds : lengths) all += Frame(seconds);
        return all;
    }
    // Declared before the timer, so the engine exists when Instance is called and is destroyed
    // after the reference.
    Engine engine;
    std::string seen;
    Ref<GlobalDispatchTimer> timer = GlobalDispatchTimer::Instance();
};

TEST_F(GlobalDispatchTimerTest, JobsRunByTimeThenInOrderOfAdding) {
    timer->PushTimerJob(Say('c'), 2);
    timer->PushTimerJob(Say('a'), 0.5f);
    const double due = timer->NormalizeTime(1);
    // The 200 jobs share one due time, so only the order of adding can separate them.
    for (int i = 0; i < 200; i++) timer->PushTimerJob(std::make_shared<TimerJob>(Say('0' + i % 10), due));
    timer->PushTimerJob(Say('b'), DateTime::Now().AddSeconds(1.5));
    EXPECT_EQ(Frame(0.4), "");
    EXPECT_EQ(Frame(0.1), "a");
    std::string digits;
    for (int i = 0; i < 200; i++) digits += static_cast<char>('0' + i % 10);
    Clock::SetScale(0); // jobs use real time, not game time
    // The clock goes from 0.5 to 2 seconds: the digits are due at 1, b at 1.5 and c at 2, so one
    // frame runs them in that order.
    EXPECT_EQ(Frame(1.5), digits + "bc");
    EXPECT_EQ(timer->Count(), 0);
}

TEST_F(GlobalDispatchTimerTest, FinishedJobIsRemovedWhateverItDid) {
    ExpectError("timer job");
    timer->PushJob([&] {
        timer->PushTimerJob(Say('n'), 0);
        timer->PushTimerJob(Say('l'), 9);
        // Throwing an int shows that exceptions not derived from std::exception are handled too.
        // The job must still be removed, or it would run again in the next frame.
        throw 1;
    });
    EXPECT_EQ(Frame(0), "n"); // added by the first job and already due
    timer->PushJob([&] {
        // Reset drops x and the pending l, while r, pushed after it, survives. At 10 seconds l
        // would have been due as well, so the lone r proves that it is gone.
        timer->Reset();
        timer->PushTimerJob(Say('r'), 1);
    });
    timer->PushJob(Say('x'));
    EXPECT_EQ(Frame(0), "");
    EXPECT_EQ(Frame(10), "r");
    // Stop takes effect within the frame: s is queued behind this job, waits through two frames
    // and runs after Resume.
    timer->PushJob([&] { timer->Stop(); });
    timer->PushJob(Say('s'));
    EXPECT_EQ(Frames({1, 1}), "");
    EXPECT_EQ(timer->Status(), GDT_STATUS::STOP);
    timer->Resume();
    EXPECT_EQ(Frame(0), "s");
}

TEST_F(GlobalDispatchTimerTest, DisposedJobStaysUntilItsTimeButDoesNothing) {
    timer->PushTimerJob(Say('d'), 1)->Dispose();
    Frame(0.9);
    // Disposing leaves the job in the queue, so Count drops only when its time of 1 second is
    // reached.
    EXPECT_EQ(timer->Count(), 1);
    EXPECT_EQ(Frame(0.1), "");
    EXPECT_EQ(timer->Count(), 0);
}

TEST_F(GlobalDispatchTimerTest, JobsEndWithTheObjectTheyAreBoundTo) {
    auto object = SceneObject::Create("owner"), other = SceneObject::Create("other");
    timer->PushTimerJob(Say('a'), 1, object);
    // Has the same due time as b but was added earlier, so b loses its object just before its
    // turn.
    timer->PushTimerJob([&] { DestroyNow(other); }, 1);
    timer->PushTimerJob(Say('b'), 1, other);
    timer->PushTimerJob(std::make_shared<IntervalTask>(Say('t'), nullptr, Say('e'), 0, 0.5f, true), object);
    object->SetActive(false); // jobs of an inactive object continue
    EXPECT_EQ(Frame(0), "t");
    // The repeat due at 0.5 comes before a, due at 1. It runs once although the frame spans two
    // intervals.
    EXPECT_EQ(Frame(1), "ta");
    DestroyNow(object);
    // Destroying the object ends the interval task, which still calls its end function.
    EXPECT_EQ(Frame(1), "e");
    EXPECT_FALSE(timer->PushTimerJob(Say('x'), 0, object));
    EXPECT_EQ(Frame(9), "");
}

TEST_F(GlobalDispatchTimerTest, TimesInThePastAddNoJob) {
    EXPECT_FALSE(timer->PushTimerJob(Say('x'), -0.1f));
    EXPECT_FALSE(timer->PushTimerJob(Say('x'), TimeSpan(-1)));
    // A date equal to the present is refused, although a delay of 0 is accepted as a job for the
    // next frame.
    EXPECT_FALSE(timer->PushTimerJob(Say('x'), DateTime::Now()));
    EXPECT_EQ(timer->Count(), 0);
}

TEST_F(GlobalDispatchTimerTest, IntervalTasksRepeatWhileTheirConditionHolds) {
    int left = 3;
    timer->PushTimerJob(std::make_shared<IntervalTask>(
        Say('t'), [&] { return --left > 0; }, Say('e'), 5, 1, false));
    EXPECT_EQ(Frames({0.5, 0.5, 0.5, 0.5, 1, 1}), "ttte");
    timer->PushTimerJob(std::make_shared<ExpirableIntervalTask>(Say('t'), nullptr, Say('e'), 0, 1, 3, true));
    EXPECT_EQ(Frames({0, 1, 1, 1, 1}), "ttte");
    timer->PushTimerJob(std::make_shared<IntervalTask>(Say('0'), nullptr, nullptr, 0, 0, true));
    EXPECT_EQ(Frame(0), "0"); // an interval of 0 must not block the frame
}

TEST_F(GlobalDispatchTimerTest, TasksOfAGroupRunTogether) {
    const auto group = std::make_shared<GroupTask>(std::vector<std::function<void()>>{Say('a'), nullptr, Say('b')},
                                                   timer->NormalizeTime(1));
    timer->PushTimerJob(group);
    const int c = group->AddTask(Say('c')), d = group->AddTask(Say('d'));
    group->RemoveTask(c);
    EXPECT_EQ(group->IndexOf(c), -1);
    // The empty function keeps its place: a, empty, b, d. After c is removed, d moves from 4 to 3.
    EXPECT_EQ(group->IndexOf(d), 3);
    EXPECT_EQ(Frame(1), "abd");
}

TEST_F(GlobalDispatchTimerTest, NewTimerIsCreatedAfterTheOldOneIsDestroyed) {
    timer->PushJob(Say('x'));
    DestroyNow(&timer->Object());
    // Asking for the status doesn't create a new timer; the Instance call below does.
    EXPECT_EQ(GlobalDispatchTimer::Status(), GDT_STATUS::UNINITIALIZED);
    EXPECT_EQ(Frame(0), "");
    GlobalDispatchTimer::Instance()->PushJob(Say('n'));
    Scene::Clear(); // the new timer is kept when the scene changes
    EXPECT_EQ(Frame(0), "n");
}

} // namespace
