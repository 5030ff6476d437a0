#pragma once

/// Where a window, or the room for one, lies on the desktop; y counts from the top.
struct WindowPlace {
    int x, y, width, height;
    bool operator==(const WindowPlace&) const = default;

    /// As much of it as fits: in the same shape, and with no part out of sight.
    WindowPlace Within(const WindowPlace& room) const;
};
