#pragma once
#include "engine/Component.h"
#include "ground/core/NamedEnum.h"

#include <vector>

class Animator;
class DelayedAnimator;
class ParticleSystem;
struct MinMaxCurve;

/// On the top of an effect's template: how it plays, and the handle on all its moving parts. Children named "High",
/// "Middle" and "Low" are its variants by quality.
class EffectSettingValues : public Component {
public:
    NAMED_MEMBER_ENUM(EffectPlayType, int, OneShot, Loop, ClampForever)
    static constexpr const char *HighRootName = "High", *MiddleRootName = "Middle", *LowRootName = "Low";

    Ref<SceneObject> high, mid, low;
    EffectPlayType playType = EffectPlayType::OneShot;
    float effectLength = 0; // seconds at speed 1: at least that of its longest part
    std::vector<Ref<ParticleSystem>> particles;
    std::vector<Ref<DelayedAnimator>> delayedAnimators;
    std::vector<Ref<Animator>> animators; // the others
    bool ApplyScaleMultipler = false, ApplyMinMax = false;
    float m_fScaleMultipler = 1, m_fMinScale = 0.5f, m_fMaxScale = 2;

    /// Finds its parts and remembers their values; only the first call counts.
    void SetValues();
    /// Always from the template's values, so that plays don't add up.
    void SetEffect(float speed, float scale, float delay);
    float ParticleTime(); // until the last of its particle systems has run its duration

    EffectSettingValues();
    ~EffectSettingValues() override;
    void NameFields(Fields& f) override;
    void OnWake() override { SetValues(); }

private:
    void GetEffectLength(); // measures it, and keeps what the particles were made with
    std::vector<MinMaxCurve> originalParticleStartSize, originalParticleSpeed;
    std::vector<float> originalParticleDelay;
    bool prepared = false;
};
