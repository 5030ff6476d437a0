/*
 * Drives a per-second countdown through the global timer, with a shared counter whose lifetime
 * decides whether the callbacks still run.
 */
#include "features/marriage/ui/PopupLimitTimer.h"

#include "ground/core/time/GlobalDispatchTimer.h"

void PopupLimitTimer::Start(Ref<OrvaneUIControl> window, int seconds, std::function<void(int)> onTicks,
                            std::function<void()> onTimeLimit) {
    // Replacing the counter expires the weak pointer of an earlier Start, which silences that
    // countdown.
    left = std::make_shared<int>(seconds);
    const auto counts = [window, weak = std::weak_ptr(left)] {
        return window && !window->isDestroyed() && !weak.expired();
    };
    const auto tick = [=, weak = std::weak_ptr(left)] {
        if (counts()) onTicks((*weak.lock())--);
    };
    const auto end = [=] {
        if (counts()) onTimeLimit();
    };
    GlobalDispatchTimer::Instance()->PushTimerJob(
        std::make_shared<ExpirableIntervalTask>(tick, counts, end, 0.f, 1.f, static_cast<float>(seconds), true),
        window);
}
