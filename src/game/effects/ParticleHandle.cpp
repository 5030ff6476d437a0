#include "game/effects/ParticleHandle.h"

ParticleHandle::ParticleHandle(Ref<ParticleSystem> particleSystem)
    : system(particleSystem), authored(particleSystem->settings) {
    system->settings.sortingFudge *= 0.01f;
}

std::vector<ParticleHandle> ParticleHandle::AllBelow(const Ref<SceneObject>& root) {
    const auto systems = root->GetAllInChildren<ParticleSystem>(true);
    return {systems.begin(), systems.end()};
}

void ParticleHandle::SetSize(float weight) {
    if (!system || weight <= 0) return;
    ParticleSystem::Settings& now = system->settings;
    now.startSize = authored.startSize * weight;
    now.startSpeed = authored.startSpeed * weight;
    if (now.emissionEnabled) now.rateOverDistance = authored.rateOverDistance * (1 / weight);
    if (ScalingMode() == ParticleScaling::Local) {
        now.radius = authored.radius * weight;
        now.box = authored.box * weight;
    }
    now.velocityX = authored.velocityX * weight;
    now.velocityY = authored.velocityY * weight;
    now.limitVelocity = authored.limitVelocity * weight;
}

void ParticleHandle::SetEmissionRate(float weight) {
    if (system && system->settings.emissionEnabled) system->settings.rateOverTime = authored.rateOverTime * weight;
}

void Multiply_EmissionBurst(ParticleSystem& particleSystem, float factor) {
    const auto times = [&](float count) { return count == 0 ? 0 : std::max(1.f, std::trunc(count * factor)); };
    for (auto& burst : particleSystem.settings.bursts) burst.range = {times(burst.range.x), times(burst.range.y)};
}
