#include "game/effects/ParticleScaler.h"

#include "engine/SceneObject.h"
#include "engine/particles/ParticleSystem.h"

COMPONENT(ParticleScaler);

void ParticleScaler::OnStart() {
    for (const auto& each : Object().GetAllInChildren<ParticleSystem>(true))
        each->settings.scalingMode = ParticleScaling::Hierarchy;
}
