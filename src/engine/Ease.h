#pragma once

/// How a change speeds up and slows down. In starts slowly, Out ends slowly.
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

inline constexpr float DefaultOvershoot = 1.70158f; // makes Back overshoot by a tenth

/// The progress at time `t`, which goes from 0 to 1. A larger `overshoot` lets Back and Elastic swing further.
float Eased(Ease ease, float t, float overshoot = DefaultOvershoot);
