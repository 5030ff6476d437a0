/*
 * Lets callers control a particle effect before it exists. Setters store their value and also pass
 * it to the object if there is one; Callback creates the object under `root` and applies what was
 * stored.
 */
#include "game/character/effects/ParticleSystemData.h"

#include "engine/Template.h"
#include "engine/particles/ParticleSystem.h"
#include "ground/core/util/CustomUtilsScene.h"

void ParticleSystemData::Init(Ref<SceneObject> effect) {
    obj = effect;
    if (obj) psArr = obj->GetAllInChildren<ParticleSystem>(true);
}

void ParticleSystemData::Callback(Ref<SceneObject> effectTemplate, bool, float) {
    // An empty reference with an instance ID had a root that was destroyed, so the effect is
    // dropped. A root that was never set is allowed.
    const bool rootIsGone = !root && root.InstanceId() != 0;
    if (!effectTemplate || rootIsGone) return;
    Init(CustomUtils::ResetTransform(Instantiate(effectTemplate, root), pos, rot, {1, 1, 1}));
    // Applies the last state requested during loading, which may be off.
    ActivateFromBegining(state);
}

void ParticleSystemData::Deactivate() {
    state = false;
    if (!obj) return;
    for (const auto& each : psArr) each->settings.emissionEnabled = false;
}

void ParticleSystemData::ActivateFromBegining(bool isOn) {
    state = isOn;
    if (!obj) return;
    for (const auto& each : psArr) {
        each->settings.emissionEnabled = isOn;
        // restart the effect, so that a quick second jump gets its own puff of dust
        if (!isOn || !each->settings.looping) each->Stop();
        if (isOn) each->Play();
    }
}

void ParticleSystemData::ApplyFacingDirection(int dir) {
    if (obj) obj->SetLocalRotation(Quaternion::Euler(0, dir == 1 ? 0 : 180, 0));
}

void ParticleSystemData::SetPosition(Vector3 position) {
    pos = position;
    if (obj) obj->SetLocalPosition(pos);
}

void ParticleSystemData::SetRotation(const Quaternion& rotation) {
    rot = rotation;
    if (obj) obj->SetLocalRotation(rot);
}
