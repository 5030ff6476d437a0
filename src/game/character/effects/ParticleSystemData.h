#pragma once
#include "engine/SceneObject.h"
#include "game/effects/IEffectAsyncCallbackReciever.h"

class ParticleSystem;

/// A particle effect that may still be loading. Its position and state can be set at any time, and apply once it is
/// loaded.
class ParticleSystemData final : public Mortal, public IEffectAsyncCallbackReciever {
public:
    explicit ParticleSystemData(Ref<SceneObject> effect = nullptr) { Init(effect); }

    Ref<SceneObject> obj;  // destroyed with the root
    Ref<SceneObject> root; // the parent it gets when it is loaded

    void Activate() { ActivateFromBegining(true); }
    void Deactivate(); // existing particles live on
    void ActivateFromBegining(bool isOn);
    void ApplyFacingDirection(int dir); // 1 is right, all else left; not remembered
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
