#include "game/hud/notices/MiddleOfField.h"

#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(MiddleOfField);

void MiddleOfField::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    const Vector3 now = Object().LocalPosition();
    const float middle = camera ? CenterOf(camera->UISafeAreaExtents()).y : now.y;
    if (middle != now.y) Object().SetLocalPosition({now.x, middle, now.z});
}
