/*
 * Declares the component that controls a single effect: its speed and scale, its rotation, its
 * start and its stop.
 */
#pragma once
#include "engine/Pending.h"
#include "engine/SceneObject.h"
#include "engine/Signal.h"

/// Plays one visual effect below its object.
class EffectPlayer : public Component {
public:
    Signal<> OnFinishInitialize;

    // Static, so it needs no player beforehand; the result can be null.
    static Ref<EffectPlayer> CreateEffectPlayer(Ref<SceneObject> effectTemplate, Ref<SceneObject> parent) {
        return PENDING("effects", nullptr);
    }
    void PresetEffectValues(float speed, float scale) { PENDING("effects"); }
    void SetEffectObjectRotation(const Quaternion& rotation) { PENDING("effects"); }
    void Play() { PENDING("effects"); }
    void PlayEffect(float speed, float scale, float delay) { PENDING("effects"); }
    // Destroying has to be asked for, as the default is false.
    void StopEffect(bool destroy = false) { PENDING("effects"); }
};
