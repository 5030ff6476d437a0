#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Positions the notices that can't wait: below the upper part of the HUD or, while a window is open, at the lower edge
/// of the screen, where windows have neither titles nor buttons.
class NoticeRow : public Component {
public:
    void OnLateFrame() override;
};

/// Marks an object that notices mustn't cover because the player has to read or tap it: a level-up card, the quest's
/// continue button, a boss's name. While the object is visible, NoticeRow moves below it and news waits. News waits for
/// a button only until the player has had time to see it, as the button may stay until it is tapped.
class ClearOfNotices : public Component {
public:
    static bool HoldNews();
    static std::optional<Rect> Button(); // the area of the visible continue button, if any
    /// Returns how far a card that starts at `left` must move to the right, so as not to cover the button. 0 in
    /// portrait, which has room for both.
    static float PastButton(float left);
    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    Rect Place() const;

private:
    bool isButton = false;
    double since = 0; // when the object appeared
};
