#pragma once

class OrvaneUIControl;
class SceneObject;

/// Exists while the client handles something that the player didn't cause, such as a push from the server. Confirmation
/// popups that open during this time ignore taps and the back key for a moment: the player was aiming at what was there
/// before.
class Unasked {
public:
    static constexpr float FirstMoment = 0.7f; // in real seconds
    Unasked();
    ~Unasked();
    Unasked(const Unasked&) = delete;
    Unasked& operator=(const Unasked&) = delete;

    static void OnOpened(OrvaneUIControl& window); // called by the window manager
    static void Cover(SceneObject& view);          // makes any view ignore taps for the first moment
};
