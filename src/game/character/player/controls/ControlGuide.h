#pragma once
#include "engine/Vector.h"

class AttackButtonViewLayer;
class VPad;

/// Hints for new players: a control that hasn't been used for a while shows how it works.
class ControlGuide {
public:
    enum class LeverAnimType : int { Moving = 0, Fishing = 1 };

    // A hint can only appear while all its conditions are true. Other code sets these two.
    bool autoCondition = false;         // true while auto play is off
    bool attackButtonCondition = false; // false while the attack button is pressed, and after a skill was used

    void ReadSettings();
    void OnMapChanged();
    void UpdateUICondition();
    void Update(VPad& pad, AttackButtonViewLayer& attackButton);

private:
    struct Hint {
        bool armed = false;
        float timer = 0;
        /// Call each frame. Returns whether to show the hint.
        bool Step(bool conditions, float idleTime, bool showing);
    };

    bool doControlGuide = false;
    float controlGuideTime = 10;
    int controlGuideLevel = 10;

    bool attackMapCondition = false, attackLevelCondition = false;
    bool leverMapCondition = false, leverETCCondition = false, uiCondition = false;
    LeverAnimType leverAnimType = LeverAnimType::Moving;
    Hint attackGuide, leverGuide;
};
