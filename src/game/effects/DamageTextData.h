#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Gradient.h"

/// How the floating numbers look and move: the template DamageText_Data.
class DamageTextData : public Component {
public:
    struct ColorPair { // of a number's gradient
        Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
        void NameFields(Fields& f);
    };
    ColorPair Block, Crit_OtherUser, Crit_User, Attack_OtherUser, Attack_User, Attacked_OtherUser, Attacked_User,
        MonsterHeal, PlayerHeal_OtherUser, PlayerHeal_User;

    /// One change over a number's life. The curve runs over seconds, from the end of the wait.
    struct ControlData {
        float waitTime = 0, durationTime = 0;
        AnimationCurve animCurve; // not of the blink
        Gradient fadeColor;       // of the fade, along its curve
        void NameFields(Fields& f);
    };
    struct Controls {
        ControlData positionControlData, scaleControlData, colorControlData, blinkControlData;
        float totalDurationTime = 0;
        void NameFields(Fields& f);
    } Normal, Critical;

    void NameFields(Fields& f) override;
};
