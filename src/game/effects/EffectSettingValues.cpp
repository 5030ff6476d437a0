#include "game/effects/EffectSettingValues.h"

#include "engine/Animator.h"
#include "engine/Fields.h"
#include "engine/particles/ParticleSystem.h"
#include "game/effects/components/DelayedAnimator.h"
#include "ground/core/Debugs.h"

COMPONENT(EffectSettingValues);

EffectSettingValues::EffectSettingValues() = default;
EffectSettingValues::~EffectSettingValues() = default;

void EffectSettingValues::NameFields(Fields& f) {
    f("playType", playType);
    f("effectLength", effectLength);
    f("ApplyScaleMultipler", ApplyScaleMultipler);
    f("m_fScaleMultipler", m_fScaleMultipler);
    f("ApplyMinMax", ApplyMinMax);
    f("m_fMinScale", m_fMinScale);
    f("m_fMaxScale", m_fMaxScale);
}

void EffectSettingValues::SetValues() {
    if (std::exchange(prepared, true)) return;
    high = Object().Find(HighRootName);
    mid = Object().Find(MiddleRootName);
    low = Object().Find(LowRootName);
    particles = Object().GetAllInChildren<ParticleSystem>(true);
    delayedAnimators = Object().GetAllInChildren<DelayedAnimator>(true);
    animators = Object().GetAllInChildren<Animator>(true);
    for (const auto& each : delayedAnimators) std::erase(animators, each->CachedAnimator());
    GetEffectLength();
}

void EffectSettingValues::GetEffectLength() {
    for (const auto& each : particles) {
        const ParticleSystem::Settings& authored = each->settings;
        originalParticleStartSize.push_back(authored.startSize);
        originalParticleSpeed.push_back(authored.startSpeed);
        originalParticleDelay.push_back(authored.startDelay);
        if (!authored.looping) effectLength = std::max(effectLength, authored.duration + authored.startDelay);
    }
    for (const auto& each : delayedAnimators) effectLength = std::max(effectLength, each->GetLength());
    for (const auto& each : animators)
        if (!each->loops) effectLength = std::max(effectLength, each->length);
    if (effectLength <= 0) Debugs::LogErrorFormat("Wrong effect length({0}). {1}", effectLength, Object().name);
}

void EffectSettingValues::SetEffect(float speed, float scale, float) {
    SetValues();
    if (ApplyScaleMultipler) scale *= m_fScaleMultipler;
    if (ApplyMinMax) scale = std::min(std::max(scale, m_fMinScale), m_fMaxScale);
    for (const auto& each : delayedAnimators)
        if (each) each->Play(speed, 0);
    for (size_t i = 0; i < particles.size(); i++) {
        if (!particles[i]) continue;
        ParticleSystem::Settings& now = particles[i]->settings;
        now.playbackSpeed = speed;
        now.startSize = originalParticleStartSize[i] * scale;
        now.startSpeed = originalParticleSpeed[i] * scale;
        now.startDelay = originalParticleDelay[i];
    }
    for (const auto& each : animators)
        if (each) each->speed = speed;
}

float EffectSettingValues::ParticleTime() {
    SetValues();
    float longest = 0;
    for (const auto& each : particles)
        if (each) longest = std::max(longest, each->settings.startDelay + each->settings.duration);
    return longest;
}
