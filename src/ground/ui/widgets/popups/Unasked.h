#pragma once

class OrvaneUIControl;

/// Lives while a push of the server is carried out. A question that opens meanwhile, as those of other players do,
/// takes neither tap nor back key for its first moment: they were meant for what stood there before.
class Unasked {
public:
    static constexpr float FirstMoment = 0.7f; // real seconds
    Unasked();
    ~Unasked();
    Unasked(const Unasked&) = delete;
    Unasked& operator=(const Unasked&) = delete;

    static void OnOpened(OrvaneUIControl& window); // for the window manager
};
