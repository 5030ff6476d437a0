#include "game/director/TimeEffects.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/device/Device.h"
#include "ground/core/settings/UserGameSettings.h"

void BD_ControlTimeScale::Play(AnimCurveType curve, float duration, Action action) {
    Play(curve, duration, 1, std::move(action));
}

void BD_ControlTimeScale::Play(AnimCurveType curve, float duration, float target, Action action) {
    Play(curve, duration, target, std::nullopt, std::move(action));
}

void BD_ControlTimeScale::Play(AnimCurveType curve, float duration, float target, std::optional<float> start,
                               Action action) {
    Start({.curve = curve,
           .duration = duration,
           .prepare = [=, this] { from = start.value_or(Clock::Scale()); },
           .apply = [=, this](float nt) { Clock::SetScale(Lerp(from, target, nt)); },
           .end = [=] { Clock::SetScale(target); }},
          std::move(action));
}

void BD_ControlTimeScale::ResetValue() { Clock::SetScale(1); }

void BD_VibratorService::Play(std::vector<float> pattern) {
    if (!pattern.empty() && UserGameSettings::UseVibration()) Start(Vibrate(std::move(pattern)), {}, PutBack::No);
}

Routine BD_VibratorService::Vibrate(std::vector<float> pattern) {
    co_yield GameWait(pattern[0]);
    for (size_t i = 1; i < pattern.size(); i += 2) {
        Device::Vibrate();
        co_yield GameWait(i + 1 < pattern.size() ? pattern[i] + pattern[i + 1] : 0);
    }
    Finish(PutBack::No);
}
