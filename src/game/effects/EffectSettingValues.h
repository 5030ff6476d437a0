#pragma once
#include "engine/Component.h"
#include "ground/core/NamedEnum.h"

#include <vector>

class Animator;
class DelayedAnimator;
class ParticleSystem;
struct MinMaxCurve;

/// The root component of an effect's template: says how the effect is played, and controls all its moving parts.
/// Children named "High", "Middle" and "Low" are the variants for each quality level.
class EffectSettingValues : public Component {
public:
    NAMED_MEMBER_ENUM(EffectPlayType, int, OneShot, Loop, ClampForever)
    static constexpr const char *HighRootName = "High", *MiddleRootName = "Middle", *LowRootName = "Low";

    Ref<SceneObject> high, mid, low;
    EffectPlayType playType = EffectPlayType::OneShot;
    float effectLength = 0; // seconds at speed 1, at least as long as the longest part that doesn't loop
    std::vector<Ref<ParticleSystem>> particles;
    std::vector<Ref<DelayedAnimator>> delayedAnimators;
    std::vector<Ref<Animator>> animators; // the animators that start without a delay
    bool ApplyScaleMultipler = false, ApplyMinMax = false;
    float m_fScaleMultipler = 1, m_fMinScale = 0.5f, m_fMaxScale = 2;

    /// Finds the parts and stores their original values. Does nothing if called again.
    void SetValues();
    /// Always starts from the original values, so that repeated plays don't add up.
    void SetEffect(float speed, float scale, float delay);
    float ParticleTime(); // seconds until the last particle system ends

    EffectSettingValues();
    ~EffectSettingValues() override;
    void NameFields(Fields& f) override;
    void OnWake() override { SetValues(); }

private:
    void GetEffectLength(); // calculates effectLength, and stores the particles' original values
    std::vector<MinMaxCurve> originalParticleStartSize, originalParticleSpeed;
    std::vector<float> originalParticleDelay;
    bool prepared = false;
};
