#pragma once
#include "engine/Vector.h"

class AttackButtonViewLayer;
class VPad;

/// Hints for new players: a control that has been left alone for a while shows how it is used.
class ControlGuide {
public:
    enum class LeverAnimType : int { Moving = 0, Fishing = 1 };

    // A hint is armed while all its conditions hold. These are told from outside.
    bool autoCondition = false;         // the own character isn't on auto play
    bool attackButtonCondition = false; // the attack button is left alone

    void ReadSettings();
    void OnMapChanged();
    void UpdateUICondition();
    void Update(VPad& pad, AttackButtonViewLayer& attackButton);

private:
    struct Hint {
        bool armed = false;
        float timer = 0;
        /// Whether it is to show, now that another frame has passed.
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
