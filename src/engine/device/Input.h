#pragma once
#include "engine/Vector.h"

#include <vector>

/// A finger on the screen, from the frame in which it touches down to the one in which it is lifted. The mouse counts
/// as a finger while its left button is held.
struct Touch {
    enum class Phase : int { Began, Moved, Stationary, Ended, Canceled };
    static constexpr int MouseId = 9999;
    int id;
    Phase phase;
    Vector2 position; // in pixels from the lower left corner of the screen
};

/// The player's input since the last frame.
namespace Input {

/// Escape is also the phone's back key. Any stands for every key, also while the player types.
enum class Key : int { Any, Escape };

const std::vector<Touch>& Touches(); // in the order they touched down
bool KeyDown(Key key);               // pressed since the last frame

/// How far the mouse wheel was turned, in notches away from the player, and the position of the mouse.
struct Wheel {
    float notches = 0;
    Vector2 position;
};
Wheel WheelTurn();

/// Reports input of a device or a test, starting with the next frame. If a finger touches down, moves and is lifted
/// between two frames, this is spread over three frames: otherwise a quick swipe would do nothing on a slow phone.
void Feed(const Touch& touch);
void Feed(Key key);
void Feed(const Wheel& turn);
void CancelTouches();

void BeginFrame(); // for the main loop

} // namespace Input
