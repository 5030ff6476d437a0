#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

enum class UIPriorType : int;

/// What a window asks when it shows and hides. Both happen at once.
class UIAnimationController : public Component {
public:
    Ref<SceneObject> touchLimitBlock; // stays in place while the window moves

    void ShowUIAnim(UIPriorType, const std::function<void()>& endAction) {}
    void HideUIAnim(const std::function<void()>& endAction) { endAction(); }
    /// Moves an object through the world while it grows from nothing, or shrinks to it, in real time.
    Routine TransformUI_Normal(Ref<SceneObject> objectTrans, float durationTime, Vector2 fromPos, Vector2 toPos,
                               bool isShowAnimation, std::function<void()> endAction);

    void NameFields(Fields& f) override;
};
