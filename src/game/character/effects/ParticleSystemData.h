#pragma once
#include "engine/SceneObject.h"
#include "game/effects/IEffectAsyncCallbackReciever.h"

class ParticleSystem;

/// A particle effect that may still be loading. Its position and state can be set at any time, and apply once it is
/// loaded.
class ParticleSystemData final : public Mortal, public IEffectAsyncCallbackReciever {
public:
    explicit ParticleSystemData(Ref<SceneObject> effect = nullptr) { Init(effect); }

    Ref<SceneObject> obj;  // the effect's object; destroyed with the root
    Ref<SceneObject> root; // the parent of the effect, once it is loaded

    void Activate() { ActivateFromBegining(true); }
    void Deactivate(); // stops creating particles; existing ones stay until their end
    void ActivateFromBegining(bool isOn);
    void ApplyFacingDirection(int dir); // 1 is right, any other value left; not stored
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
