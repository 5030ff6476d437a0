#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

/// Counts down the seconds that a window stays open. Nothing more comes once the window has closed or this is stopped.
///     limit.Start(this, 30, [this](int left) { Show(left); }, [this] { Close(); });
class PopupLimitTimer {
public:
    /// The first tick comes in the next frame, with all the seconds.
    void Start(Ref<OrvaneUIControl> window, int seconds, std::function<void(int)> onTicks,
               std::function<void()> onTimeLimit);
    void Stop() { left.reset(); }

private:
    std::shared_ptr<int> left;
};
