#include "features/pvp/arena/SlideAcross.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"

Routine SlideAcross(Ref<SceneObject> object, float from, float to, float seconds) {
    const auto notices = BattleFieldUI::Instance()->notificationUI;
    const AnimationCurve curve = notices ? notices->notificationMiddleAnimeCurve : AnimationCurve::Linear();
    for (float elapsed = 0;; elapsed += Clock::DeltaTime()) {
        const Vector3 place = object->LocalPosition();
        object->SetLocalPosition(
            {from + (to - from) * curve.Evaluate(std::min(elapsed / seconds, 1.f)), place.y, place.z});
        if (elapsed >= seconds) co_return;
        co_yield nullptr;
    }
}
