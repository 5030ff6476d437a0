#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

#include <functional>

// Small components with which a template animates its own object. They go by game time unless they say otherwise.

/// Scrolls the texture of its renderer. That takes the shader "Scrolling" and a texture of its own.
class UVAnimation : public Component {
public:
    Vector2 uvOffset, uvAnimationRate{0.3f, 0.3f};
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Shakes when it is told to, in real time.
class VibratingEffect : public Component {
public:
    float radius = 0, effectTime = 0;
    AnimationCurve weightCurve;
    std::function<void()> onFinished;

    void StartEffect();
    void StopEffect(); // where it is
    void NameFields(Fields& f) override;
    void OnEnable() override { // a window that covered it has ended the routine
        if (shaking) StartEffect();
    }

private:
    Routine Shake();
    Vector3 origin;
    bool shaking = false;
};

/// Plays its object's clip once whenever it is enabled, then hides or destroys the object.
class AnimationEndBehavior : public Component {
public:
    bool isDestroy = false;
    void NameFields(Fields& f) override;
    void OnEnable() override { StartRoutine(PlayOnce()); }

private:
    Routine PlayOnce();
};

/// Takes its sprite's colour from one to another, over and over.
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

/// Writes a colour, whenever it has been changed, to the materials of its renderer.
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

/// Turns about its own z axis.
class LandEffect : public Component {
public:
    float m_fSpeed = 1; // degrees a second
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Turns about any axes.
class ParticleRot : public Component {
public:
    Vector3 rotationValue; // degrees a second
    bool worldSpace = false;
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Faces the camera: parallel to the screen, straight at it, or with a fixed yaw.
class BillBoard : public Component {
public:
    bool IsRealBillBoard = true, IsReverseFace = true;
    bool IsTransformBillBoard = false;
    bool XRotationLock = true, IsZRotAble = false;
    float YRotation = 180;
    Ref<SceneObject> targetCameraTransform; // the field's camera if not said
    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};
