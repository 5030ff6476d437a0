#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Vector.h"

class CustomTextMesh;
class Kit2dSprite;

/// Receives "Start" and "Finished" from steps that send these messages.
class IUIAnimMessageListner {
public:
    virtual void SendAnimationMessage(const std::string& animationName, const std::string& message) = 0;

protected:
    ~IUIAnimMessageListner() = default;
};

/// One step of the animation when a window opens. It is configured in the window's template.
class IUIAnimationComponent : public Component {
public:
    using Listener = Ref<IUIAnimMessageListner>;
    std::string animationName;
    std::vector<Ref<IUIAnimationComponent>> nextAnimations; // steps that all start when this one ends
    float time = 0;

    /// Creates a routine that plays this step once.
    virtual Routine GetAnimationProcess(Listener messageListener) = 0;
    void NameFields(Fields& f) override;
};

namespace UIAnimationSystem {
/// Plays a step and all that follow it, as routines of the owner. Circular steps are rejected.
void StartAnimation(Ref<Component> owner, Ref<IUIAnimationComponent> first, IUIAnimationComponent::Listener listener);
} // namespace UIAnimationSystem

/// A step that changes something from one value to another in game time.
class CurveAnimation : public IUIAnimationComponent {
public:
    AnimationCurve animationCurve = AnimationCurve::Linear();
    void NameFields(Fields& f) override;

protected:
    Routine Run(std::function<void(float ratio)> apply); // the last ratio is 1
};

class MovingAnimation : public CurveAnimation {
public:
    Ref<SceneObject> target, start, dest; // moves the target from the local position of `start` to that of `dest`
    Routine GetAnimationProcess(Listener) override;
    void NameFields(Fields& f) override;
};

/// Sends "Start" when it begins.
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

/// Counts down whole seconds in real time to 0, and then sends "Finished".
class TimeTextAnimation : public IUIAnimationComponent {
public:
    Ref<CustomTextMesh> target;
    std::string contents = "{0}";
    Routine GetAnimationProcess(Listener messageListener) override;
    void NameFields(Fields& f) override;
};
