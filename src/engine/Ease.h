#pragma once

/// How a change gathers and loses speed. In starts slowly, Out ends slowly.
enum class Ease : int {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
};

inline constexpr float DefaultOvershoot = 1.70158f; // Back goes a tenth beyond its end

/// How much of the way is done at `t` of the time, both from 0 to 1. `overshoot` widens Back and Elastic.
float Eased(Ease ease, float t, float overshoot = DefaultOvershoot);
