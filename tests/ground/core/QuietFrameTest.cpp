/*
 * Counts memory allocations during engine frames and expects none once the scene has settled. A
 * busy component, two endless coroutines, a pending job and a repeating timer keep the frame's
 * usual paths at work. The count comes from a sanitizer hook, so the test needs a build with that
 * sanitizer.
 */
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/draw/Camera.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/time/TimeScheduler.h"

#include <gtest/gtest.h>

// Provided by the address sanitizer, which all tests use.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, size_t),
                                                         void (*onFree)(const volatile void*));

namespace {

int allocations = -1; // negative: not counting
// Installed during static initialization. The comparison adds 1 while counting and 0 while the
// counter is negative; a result of 0 would mean that no hook was installed.
int hooked = __sanitizer_install_malloc_and_free_hooks(
    [](const volatile void*, size_t) { allocations += allocations >= 0; }, [](const volatile void*) {});

struct Busy : Component {
    int moments = 0;
    Signal<int> OnMoment;
    void Count(int more) { moments += more; }
    void OnWake() override { OnMoment.Add(this, &Busy::Count); }
    void OnFixedStep() override { OnMoment(1); }
    void OnFrame() override { OnMoment(1); }
    void OnLateFrame() override { OnMoment(1); }
    Routine Pass() {
        for (;; co_yield CoroutineManager::Pass()) moments++;
    }
    Routine PassInTheEngine() {
        for (;; co_yield nullptr) moments++;
    }
};

TEST(QuietFrameTest, FrameWithoutChangesAllocatesNothing) {
    ASSERT_NE(hooked, 0);
    Engine engine;
    Clock::Hold();
    SceneObject::Create("camera")->Add<Camera>();
    auto busy = SceneObject::Create("busy")->Add<Busy>();
    CoroutineManager::Instance()->AddCoroutine(busy, busy->Pass());
    busy->StartRoutine(busy->PassInTheEngine());
    // Due long after the test's 0.26 seconds, so it stays in the queue throughout.
    GlobalDispatchTimer::Instance()->PushTimerJob([] {}, 100, busy);
    TimeScheduler::Instance()->EnlistRepeatTimer(100, 0.01f, nullptr, [&] { busy->moments++; });
    const auto frames = [&](int count) {
        for (int i = 0; i < count; i++) {
            Clock::Advance(0.02);
            engine.Frame();
        }
    };
    // Lets first-time work, such as growing buffers, happen before counting starts.
    frames(3);
    allocations = 0;
    frames(10);
    // Counting ends before the assertions, whose own allocations would be included.
    const int counted = std::exchange(allocations, -1);
    EXPECT_EQ(counted, 0);
    // Without this lower bound the test would also pass if nothing had run.
    EXPECT_GE(busy->moments, 60);
}

} // namespace
