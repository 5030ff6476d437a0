#pragma once
#include "engine/SceneObject.h"
#include "engine/particles/ParticleSystem.h"

/// Stores the original settings of one particle system, so that each weight is applied to the original value, not to
/// the result of the previous call. Create only one for each system: each divides the system's sorting fudge by 100.
class ParticleHandle {
public:
    explicit ParticleHandle(Ref<ParticleSystem> particleSystem);
    /// Creates a handle for each particle system in the object and its children, including inactive ones.
    static std::vector<ParticleHandle> AllBelow(const Ref<SceneObject>& root);

    ParticleScaling ScalingMode() const { return authored.scalingMode; }
    void SetSize(float weight);
    void SetEmissionRate(float weight);

private:
    Ref<ParticleSystem> system;
    ParticleSystem::Settings authored;
};

/// Multiplies the particle counts of all bursts. No burst drops to zero.
void Multiply_EmissionBurst(ParticleSystem& particleSystem, float factor);
