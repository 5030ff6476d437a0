#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Gradient.h"

/// How the floating damage numbers look and move. Loaded from the template DamageText_Data.
class DamageTextData : public Component {
public:
    struct ColorPair { // the colour gradient of a number
        Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
        void NameFields(Fields& f);
    };
    ColorPair Block, Crit_OtherUser, Crit_User, Attack_OtherUser, Attack_User, Attacked_OtherUser, Attacked_User,
        MonsterHeal, PlayerHeal_OtherUser, PlayerHeal_User;

    /// One animation of a number. The curve is in seconds, and starts after waitTime.
    struct ControlData {
        float waitTime = 0, durationTime = 0;
        AnimationCurve animCurve; // the blinking animation doesn't use this
        Gradient fadeColor;       // used by the fade, along animCurve
        void NameFields(Fields& f);
    };
    struct Controls {
        ControlData positionControlData, scaleControlData, colorControlData, blinkControlData;
        float totalDurationTime = 0;
        void NameFields(Fields& f);
    } Normal, Critical;

    void NameFields(Fields& f) override;
};
