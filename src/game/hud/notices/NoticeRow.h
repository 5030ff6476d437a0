#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// The row of the lines that can't wait: below the field's own display, and over a window at the screen's lower edge,
/// where neither titles nor buttons stand.
class NoticeRow : public Component {
public:
    void OnLateFrame() override;
};

/// Must be read, or touched, where notices would cross it: a new level's card, a goal's button, a boss's name. While it
/// shows, the row goes below it, and news wait. A button may stand until it is touched, so they wait for it only until
/// it was seen.
class ClearOfNotices : public Component {
public:
    static bool HoldNews();
    static std::optional<Rect> Button(); // the one that shows
    /// How far to the right of its place a card must begin to stand beside the button. Upright there is room for both.
    static float PastButton(float left);
    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    Rect Place() const;

private:
    bool isButton = false;
    double since = 0; // when it came
};
