#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

/// Counts down the seconds that a window stays open. The callbacks stop when the window is closed or Stop() is called.
///     limit.Start(this, 30, [this](int left) { Show(left); }, [this] { Close(); });
class PopupLimitTimer {
public:
    /// The first call of `onTicks` is in the next frame, with the full number of seconds.
    void Start(Ref<OrvaneUIControl> window, int seconds, std::function<void(int)> onTicks,
               std::function<void()> onTimeLimit);
    void Stop() { left.reset(); }

private:
    std::shared_ptr<int> left;
};
