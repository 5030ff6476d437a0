#pragma once

class OrvaneUIControl;

/// Lives while something is carried out that the player hasn't asked for, as a push of the server. A question that
/// opens meanwhile takes neither tap nor back key for its first moment: they were meant for what stood there before.
class Unasked {
public:
    static constexpr float FirstMoment = 0.7f; // real seconds
    Unasked();
    ~Unasked();
    Unasked(const Unasked&) = delete;
    Unasked& operator=(const Unasked&) = delete;

    static void OnOpened(OrvaneUIControl& window); // for the window manager
};
