#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

#include <functional>

// Small components that animate their own object. They use game time unless noted.

/// Scrolls the texture of its renderer. Needs the shader "Scrolling" and a separate texture.
class UVAnimation : public Component {
public:
    Vector2 uvOffset, uvAnimationRate{0.3f, 0.3f};
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Shakes the object when StartEffect is called. Uses real time.
class VibratingEffect : public Component {
public:
    float radius = 0, effectTime = 0;
    AnimationCurve weightCurve;
    std::function<void()> onFinished;

    void StartEffect();
    void StopEffect(); // the object stays where it is at that moment
    void NameFields(Fields& f) override;
    void OnEnable() override { // restarts the routine, which stopped if a window covered the object
        if (shaking) StartEffect();
    }

private:
    Routine Shake();
    Vector3 origin;
    bool shaking = false;
};

/// Plays the object's clip once each time it is enabled, then hides or destroys the object.
class AnimationEndBehavior : public Component {
public:
    bool isDestroy = false;
    void NameFields(Fields& f) override;
    void OnEnable() override { StartRoutine(PlayOnce()); }

private:
    Routine PlayOnce();
};

/// Changes its sprite's colour from one to another, repeatedly.
class SimpleFadeColor : public Component {
public:
    Color from, to;
    AnimationCurve animationCurve = AnimationCurve::Linear();
    float animationTime = 1;
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    double time = 0;
};

/// Copies a colour to its renderer's materials whenever the colour changes.
class AniMeshRendererColor : public Component {
public:
    Color NewColor;
    std::string ShaderPropertyName = "_TintColor";
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    Color nowColor;
    std::vector<std::shared_ptr<class Material>> materials;
};

/// Rotates its object around the object's own z axis.
class LandEffect : public Component {
public:
    float m_fSpeed = 1; // degrees per second
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Rotates its object around any axes.
class ParticleRot : public Component {
public:
    Vector3 rotationValue; // degrees per second
    bool worldSpace = false;
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Turns its object to the camera: parallel to the screen, straight at the camera, or with a fixed yaw.
class BillBoard : public Component {
public:
    bool IsRealBillBoard = true, IsReverseFace = true;
    bool IsTransformBillBoard = false;
    bool XRotationLock = true, IsZRotAble = false;
    float YRotation = 180;
    Ref<SceneObject> targetCameraTransform; // default: the field's camera
    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};
