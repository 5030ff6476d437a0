#pragma once
#include "engine/SceneObject.h"
#include "game/effects/IEffectAsyncCallbackReciever.h"

class ParticleSystem;

/// A particle effect that may still be loading. It can be placed and switched at any time, and arrives so.
class ParticleSystemData final : public Mortal, public IEffectAsyncCallbackReciever {
public:
    explicit ParticleSystemData(Ref<SceneObject> effect = nullptr) { Init(effect); }

    Ref<SceneObject> obj;  // it lives and goes with the root
    Ref<SceneObject> root; // where it is put when it arrives

    void Activate() { ActivateFromBegining(true); }
    void Deactivate(); // the living particles live on
    void ActivateFromBegining(bool isOn);
    void ApplyFacingDirection(int dir); // only 1 is right; not remembered
    void SetPosition(Vector3 position);
    void SetRotation(const Quaternion& rotation);

    void Callback(Ref<SceneObject> effectTemplate, bool autoPlay, float delay) override;

private:
    void Init(Ref<SceneObject> effect);

    bool state = true;
    Vector3 pos;
    Quaternion rot;
    std::vector<Ref<ParticleSystem>> psArr;
};
