#pragma once
#include "engine/SceneObject.h"
#include "engine/particles/ParticleSystem.h"

/// Remembers how one particle system was made, so that weights count from there and don't add up. Make one for a
/// system: each divides its sorting fudge by 100.
class ParticleHandle {
public:
    explicit ParticleHandle(Ref<ParticleSystem> particleSystem);
    /// One for each system of the object and its active children.
    static std::vector<ParticleHandle> AllBelow(const Ref<SceneObject>& root);

    ParticleScaling ScalingMode() const { return authored.scalingMode; }
    void SetSize(float weight);
    void SetEmissionRate(float weight);

private:
    Ref<ParticleSystem> system;
    ParticleSystem::Settings authored;
};

/// Each burst's counts times the factor; a burst doesn't vanish.
void Multiply_EmissionBurst(ParticleSystem& particleSystem, float factor);
