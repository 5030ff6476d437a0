#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Gradient.h"

class Kit2dSprite;

// Components for continuous animations.

/// Makes its object pulse in real time. It is disabled at first, and disables itself again after
/// tweenScaleDurationTime.
class TweensScale : public Component {
public:
    float scaleUpDurationTime = 0.2f, waitTimeAfterScaleUp = 0.1f;
    float scaleDownDurationTime = 0.2f, waitTimeAfterScaleDown = 0.1f;
    float tweenScaleDurationTime = 3; // can be infinite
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

/// Shows and hides another object alternately as long as it exists.
class Twinkle : public Component {
public:
    float repeatSeconds = 0.5f;
    Ref<SceneObject> target;
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    Routine Blink();
};

/// Changes the colour of its object's sprite along a gradient and back. Sprites with the same duration are
/// synchronised.
class FadeColor : public Component {
public:
    AnimationCurve strobeSpeed = AnimationCurve::Linear();
    Color originalColor; // the sprite's colour while this is disabled
    Gradient fadeColor;
    float strobeDuration = 1; // seconds in one direction

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnAfterFrame() override;
    void OnDisable() override;

private:
    Ref<Kit2dSprite> targetSprite;
};

/// Rotates its object a little in each frame.
class SpinMove : public Component {
public:
    enum class Direction : int { LEFT = 1, RIGHT = -1 };
    friend constexpr std::string_view EnumName(Direction way) {
        return way == Direction::LEFT ? "LEFT" : way == Direction::RIGHT ? "RIGHT" : "";
    }
    Direction direction = Direction::RIGHT;
    float Speed = 0; // degrees per frame

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnAfterFrame() override;

private:
    float angle = 0;
};

/// Moves its object up and down around the position that it had when this was enabled.
class CloudMove : public Component {
public:
    float moveRange = 1, speed = 1;
    /// Restarts from the centre position.
    void Set(float newRange, float newSpeed);

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Vector3 _orgPos;
    float deltaValue = 0;
};

/// Shows objects one after another, each scaled along its own curve.
class PrefabAnimation : public Component {
public:
    std::vector<Ref<SceneObject>> frameList;
    std::vector<AnimationCurve> scaleCurve;
    float frameDelay = 0;
    int index = 0;

    void Init();     // shows only the first frame
    void PlayOnce(); // starts with the first frame, even if already playing; at the end all are hidden
    void NameFields(Fields& f) override;

private:
    Routine PlayFrames();
    Routine PlayAnimation(int frame, float startTime);
};
