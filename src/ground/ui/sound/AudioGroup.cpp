#include "ground/ui/sound/AudioGroup.h"

#include "engine/Tween.h"

void AudioGroup::FadeTo(float fFrom, float fTo, float fTime) {
    const auto apply = [=, this](float t) { m_fFadeVolume = std::lerp(fFrom, fTo, t); };
    Tweens::Progress(this, fTime, apply).SetEase(Ease::Linear).SetUnscaled();
}
