#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

enum class UIPriorType : int;

/// Called when a window is shown or hidden. Both happen immediately, without an animation.
class UIAnimationController : public Component {
public:
    Ref<SceneObject> touchLimitBlock; // doesn't move with the window

    void ShowUIAnim(UIPriorType, const std::function<void()>& endAction) {}
    void HideUIAnim(const std::function<void()>& endAction) { endAction(); }
    /// Moves an object in world space while it grows from or shrinks to nothing, in real time.
    Routine TransformUI_Normal(Ref<SceneObject> objectTrans, float durationTime, Vector2 fromPos, Vector2 toPos,
                               bool isShowAnimation, std::function<void()> endAction);

    void NameFields(Fields& f) override;
};
