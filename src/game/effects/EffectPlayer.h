#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "game/effects/EffectSettingValues.h"
#include "game/effects/IEffectAsyncCallbackReciever.h"

#include <limits>

/// Owns a copy of an effect's template and plays it: once, in a loop, or holding the last frame. If the template isn't
/// loaded yet, playing starts as soon as it is. The `delay` parameters have no effect: an effect always uses its own
/// start delays.
class EffectPlayer : public Component, public IEffectAsyncCallbackReciever {
public:
    using EffectPlayType = EffectSettingValues::EffectPlayType;
    static constexpr float Never = std::numeric_limits<float>::max();

    Ref<EffectSettingValues> esv; // null until the template is loaded
    Ref<SceneObject> effectObject;
    float effectLength = 0;
    float m_fRealLength = 0; // length of the last single play, at its speed
    double endTime = 0;      // in game time
    bool destroyOnFinish = false;
    bool playState = false; // true if Play was called, and the effect has neither ended nor been stopped since
    Signal<> OnFinishInitialize;

    static Ref<EffectPlayer> CreateBlankPlayer(Ref<SceneObject> parent);
    static Ref<EffectPlayer> CreateEffectPlayer(Ref<SceneObject> effectTemplate, Ref<SceneObject> parent);
    static Ref<EffectPlayer> CreateEffectPlayer(const std::string& effectName, Ref<SceneObject> parent);
    void Initialize(Ref<SceneObject> effectTemplate);
    void Callback(Ref<SceneObject> effectTemplate, bool autoPlay, float delay) override;

    void PresetEffectValues(float speed, float scale); // used by the next Play
    void SetEffectObjectRotation(const Quaternion& rotation);

    void Play() { PlayEffect(lastSpeed, lastScale, 0); }
    void FireEffectPlayer(Vector3 position);
    void PlayEffect(float speed, float scale, float delay);
    void PlayAsLoop(float speed, float scale, double endTime, float delay);
    void PlayAsClampForever(float speed, float scale, float delay);
    void StopEffect(bool destroy = false); // doesn't call the end callbacks
    bool IsPlaying() const;                // checks only whether the end time has passed

    void AddEndEffectCallback(std::function<void()> callback); // called once, when the effect next ends
    void OnEndEffect();
    void OnChangeEffectSetttings();

    void OnWake() override;
    void OnDestroy() override;

private:
    void PlayAs(EffectPlayType type, float speed, float scale);
    void Restart();

    float lastSpeed = 1, lastScale = 1;
    EffectPlayType playType = EffectPlayType::OneShot;
    bool overrideSettings = false; // true if the caller chose the play type
    bool isAlive = true;
    Quaternion effectRotation;
    std::vector<std::function<void()>> OnEndEffectCallbackQueue;
};
