#pragma once

/// The place of a window, or of the space available for windows, on the desktop; y counts from the top.
struct WindowPlace {
    int x, y, width, height;
    bool operator==(const WindowPlace&) const = default;

    /// This place, moved and, if it is too large, shrunk in proportion, so that the whole window is visible.
    WindowPlace Within(const WindowPlace& room) const;
};
