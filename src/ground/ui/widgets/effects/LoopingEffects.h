#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Gradient.h"

class Kit2dSprite;

// Components that give an object a life of its own.

/// Pulses its object's scale, in real time. It starts switched off, and switches itself off again after a while.
class TweensScale : public Component {
public:
    float scaleUpDurationTime = 0.2f, waitTimeAfterScaleUp = 0.1f;
    float scaleDownDurationTime = 0.2f, waitTimeAfterScaleDown = 0.1f;
    float tweenScaleDurationTime = 3; // may be infinite
    Vector3 targetMaxScale{1.3f, 1.3f, 1.3f}, targetMinScale{0.9f, 0.9f, 0.9f};
    AnimationCurve scaleUpAnimCurve = AnimationCurve::EaseInOut(), scaleDownAnimCurve = AnimationCurve::EaseInOut();

    void NameFields(Fields& f) override;
    void OnWake() override { SetEnabled(false); }
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine Pulse();
    Routine Half(Vector3 from, Vector3 to, float seconds, AnimationCurve curve);
    Routine SwitchOffLater();
    Vector3 orginalScale;
};

/// Shows and hides another object in turn, for as long as it lives.
class Twinkle : public Component {
public:
    float repeatSeconds = 0.5f;
    Ref<SceneObject> target;
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    Routine Blink();
};

/// Takes its object's sprite through a gradient and back, in step with all others of the same duration.
class FadeColor : public Component {
public:
    AnimationCurve strobeSpeed = AnimationCurve::Linear();
    Color originalColor; // shows when it is switched off
    Gradient fadeColor;
    float strobeDuration = 1; // of one way

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnAfterFrame() override;
    void OnDisable() override;

private:
    Ref<Kit2dSprite> targetSprite;
};

/// Turns its object a little in each frame.
class SpinMove : public Component {
public:
    enum class Direction : int { LEFT = 1, RIGHT = -1 };
    friend constexpr std::string_view EnumName(Direction way) {
        return way == Direction::LEFT ? "LEFT" : way == Direction::RIGHT ? "RIGHT" : "";
    }
    Direction direction = Direction::RIGHT;
    float Speed = 0; // degrees a frame

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnAfterFrame() override;

private:
    float angle = 0;
};

/// Bobs its object up and down about where it stood when it was switched on.
class CloudMove : public Component {
public:
    float moveRange = 1, speed = 1;
    /// Starts again from the rest.
    void Set(float newRange, float newSpeed);

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Vector3 _orgPos;
    float deltaValue = 0;
};

/// Shows objects one after another, each scaled along a curve of its own.
class PrefabAnimation : public Component {
public:
    std::vector<Ref<SceneObject>> frameList;
    std::vector<AnimationCurve> scaleCurve;
    float frameDelay = 0;
    int index = 0;

    void Init();     // only the first frame shows
    void PlayOnce(); // from the first frame, also while it plays; at the end none shows
    void NameFields(Fields& f) override;

private:
    Routine PlayFrames();
    Routine PlayAnimation(int frame, float startTime);
};
