#pragma once

class OrvaneUIControl;

/// Exists while the client handles something that the player didn't cause, such as a push from the server. Questions
/// that open meanwhile ignore taps and the back key for a moment, since the player meant what was there before.
class Unasked {
public:
    static constexpr float FirstMoment = 0.7f; // in real seconds
    Unasked();
    ~Unasked();
    Unasked(const Unasked&) = delete;
    Unasked& operator=(const Unasked&) = delete;

    static void OnOpened(OrvaneUIControl& window); // called by the window manager
};
