#pragma once
#include "game/director/BD_Effect.h"

#include <optional>
#include <vector>

/// Changes the game's time scale gradually, in real time, and leaves it at the target value, by default 1.
class BD_ControlTimeScale : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Play(AnimCurveType curveType, float durationTime, Action action = {});
    void Play(AnimCurveType curveType, float durationTime, float targetTimeScale, Action action = {});
    void Play(AnimCurveType curveType, float durationTime, float targetTimeScale, std::optional<float> startTimeScale,
              Action action);

private:
    void ResetValue() override;
    float from = 1;
};

class BD_VibratorService : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    /// `pattern` is in seconds: a delay, then alternating pulses and pauses. The phone decides how long a pulse lasts.
    void Play(std::vector<float> pattern);

private:
    Routine Vibrate(std::vector<float> pattern);
};
