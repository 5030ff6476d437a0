#include "game/hud/notices/MiddleOfField.h"

#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "game/hud/notices/NoticeRow.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(MiddleOfField);
COMPONENT(BelowGoalsButton);

void MiddleOfField::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    const Vector3 now = Object().LocalPosition();
    const float middle = camera ? CenterOf(camera->UISafeAreaExtents()).y : now.y;
    if (middle != now.y) Object().SetLocalPosition({now.x, middle, now.z});
}

void BelowGoalsButton::NameFields(Fields& f) { InPixels(f, "reach", reach); }

void BelowGoalsButton::OnLateFrame() {
    const auto button = IsUpright() ? std::nullopt : ClearOfNotices::Button();
    const float room = button ? button->y - Object().Parent()->Position().y : reach;
    const Vector3 now = Object().LocalPosition();
    Object().SetLocalPosition({now.x, std::min(0.f, room - reach), now.z});
}
