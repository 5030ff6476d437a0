#include "ground/ui/widgets/effects/UIAnimationController.h"

#include "engine/Clock.h"
#include "engine/Ease.h"
#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "ground/ui/widgets/effects/TimedStep.h"

COMPONENT(UIAnimationController);

void UIAnimationController::NameFields(Fields& f) { f.Optional("touchLimitBlock", touchLimitBlock); }

Routine UIAnimationController::TransformUI_Normal(Ref<SceneObject> objectTrans, float durationTime, Vector2 fromPos,
                                                  Vector2 toPos, bool isShowAnimation,
                                                  std::function<void()> endAction) {
    const float z = objectTrans->Position().z, scaleZ = objectTrans->LocalScale().z;
    const auto place = [&](float t) {
        if (!objectTrans) return;
        const float way = Eased(Ease::OutSine, t), scale = isShowAnimation ? way : 1 - way;
        const Vector2 at = Lerp(fromPos, toPos, way);
        objectTrans->SetPosition({at.x, at.y, z});
        objectTrans->SetLocalScale({scale, scale, scaleZ});
    };
    const Vector3 blockPlace = touchLimitBlock ? touchLimitBlock->LocalPosition() : Vector3{};
    if (touchLimitBlock) {
        touchLimitBlock->SetParent(Object().Parent());
        touchLimitBlock->SetLocalPosition({0, 0, touchLimitBlock->LocalPosition().z});
    }

    co_yield TimedStep(durationTime, [&] { return objectTrans ? Clock::UnscaledDeltaTime() : durationTime; }, place);

    if (touchLimitBlock) {
        touchLimitBlock->SetParent(&Object(), false); // the window's scale may be almost 0 now
        touchLimitBlock->SetLocalPosition(blockPlace);
    }
    place(1);
    if (endAction) endAction();
}
