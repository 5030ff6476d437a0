#pragma once
#include "engine/draw/Screen.h"

#include <optional>

/// The place of a window, or of the space available for windows, on the desktop; y counts from the top.
struct WindowPlace {
    int x, y, width, height;
    bool operator==(const WindowPlace&) const = default;

    /// This place, moved and, if it is too large, shrunk in proportion, so that the whole window is visible.
    WindowPlace Within(const WindowPlace& room) const;
};

/// Decides where on the desktop the game wants its window. Portrait and landscape mode each have a place and size of
/// their own. The desktop and the player have the last word: the game fits into whatever window they make of it.
class WindowPlacement {
public:
    WindowPlacement() = default;
    /// For a new window. On a large display it is larger than the settings say, next to another player's smaller.
    WindowPlacement(const Screen::Settings& settings, const WindowPlace& room);

    /// Where the window belongs when the game is in portrait (`upright`) or landscape mode. A window that was maximised
    /// or tiled stays where it is. One that can't move doesn't become taller, as it might then end below the display.
    WindowPlace Turn(bool upright, const WindowPlace& now, const WindowPlace& room, bool canMove = true);

    /// The part of a window that shows the game, in pixels from the window's lower left corner.
    static Rect GameIn(int width, int height, bool upright);

    WindowPlace wanted{}; // where the game last wanted the window

private:
    bool isUpright = false;
    std::optional<WindowPlace> beforeTurn; // the window's place in the other mode
};
