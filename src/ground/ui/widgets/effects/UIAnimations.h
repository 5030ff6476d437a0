#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Vector.h"

class CustomTextMesh;
class Kit2dSprite;

/// Hears "Start" and "Finished" from the steps that send them.
class IUIAnimMessageListner {
public:
    virtual void SendAnimationMessage(const std::string& animationName, const std::string& message) = 0;

protected:
    ~IUIAnimMessageListner() = default;
};

/// A step of a window's entrance, set up in its template.
class IUIAnimationComponent : public Component {
public:
    using Listener = Ref<IUIAnimMessageListner>;
    std::string animationName;
    std::vector<Ref<IUIAnimationComponent>> nextAnimations; // start together when this one ends
    float time = 0;

    /// A new routine that plays the step once.
    virtual Routine GetAnimationProcess(Listener messageListener) = 0;
    void NameFields(Fields& f) override;
};

namespace UIAnimationSystem {
/// Plays the step and all that follow it as routines of the owner. Steps that lead in a circle are refused.
void StartAnimation(Ref<Component> owner, Ref<IUIAnimationComponent> first, IUIAnimationComponent::Listener listener);
} // namespace UIAnimationSystem

/// A step that takes something from one value to another in game time.
class CurveAnimation : public IUIAnimationComponent {
public:
    AnimationCurve animationCurve = AnimationCurve::Linear();
    void NameFields(Fields& f) override;

protected:
    Routine Run(std::function<void(float ratio)> apply); // the last ratio is 1
};

class MovingAnimation : public CurveAnimation {
public:
    Ref<SceneObject> target, start, dest; // from the local place of one to that of the other
    Routine GetAnimationProcess(Listener) override;
    void NameFields(Fields& f) override;
};

/// Sends "Start".
class ScaleAnimation : public CurveAnimation {
public:
    std::vector<Ref<SceneObject>> targets;
    Vector3 start, dest{1, 1, 1};
    Routine GetAnimationProcess(Listener messageListener) override;
    void NameFields(Fields& f) override;
};

class AlphaValueAnimation : public CurveAnimation {
public:
    std::vector<Ref<Kit2dSprite>> targetSprites;
    std::vector<Ref<CustomTextMesh>> targetTexts;
    float start = 0, dest = 1;
    Routine GetAnimationProcess(Listener) override;
    void NameFields(Fields& f) override;
};

/// Counts whole seconds of real time down to 0, then sends "Finished".
class TimeTextAnimation : public IUIAnimationComponent {
public:
    Ref<CustomTextMesh> target;
    std::string contents = "{0}";
    Routine GetAnimationProcess(Listener messageListener) override;
    void NameFields(Fields& f) override;
};
