#pragma once

/// The place of a window, or of the room for one, on the desktop; y counts from the top.
struct WindowPlace {
    int x, y, width, height;
    bool operator==(const WindowPlace&) const = default;

    /// Moved and, if it is too large, made smaller in the same shape, so that all of it is visible.
    WindowPlace Within(const WindowPlace& room) const;
};
