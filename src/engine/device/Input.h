#pragma once
#include "engine/Vector.h"

#include <vector>

/// A finger on the screen, from the frame it comes down to the frame it is lifted. The mouse counts as one while its
/// left button is held.
struct Touch {
    enum class Phase : int { Began, Moved, Stationary, Ended, Canceled };
    static constexpr int MouseId = 9999;
    int id;
    Phase phase;
    Vector2 position; // in pixels from the lower left corner of the screen
};

/// What the player did since the last frame.
namespace Input {

enum class Key : int { Escape }; // also the phone's back key

const std::vector<Touch>& Touches(); // in the order they came down
bool KeyDown(Key key);               // went down in this frame

/// How far the mouse's wheel was turned, in notches away from the player, and where the mouse was.
struct Wheel {
    float notches = 0;
    Vector2 position;
};
Wheel WheelTurn();

/// Hands over what a device reports, or what a test plays. It shows from the next input pass on; a finger that comes
/// down, moves and is lifted between two frames shows so in three, else a flick on a slow phone would move nothing.
void Feed(const Touch& touch);
void Feed(Key key);
void Feed(const Wheel& turn);

void BeginFrame(); // for the main loop

} // namespace Input
