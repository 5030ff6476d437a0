#include "ground/ui/framework/layout/UprightPlace.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(UprightPlace);

void UprightPlace::NameFields(Fields& f) {
    InPixels(f, "at", at);
    f("scale", scale);
}

void UprightPlace::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    const bool upright = camera && camera->ShowsPortrait();
    if (std::exchange(isUpright, upright) == upright) return;
    const Vector3 now = Object().LocalPosition();
    if (upright) lying = now.XY();
    const Vector2 place = upright ? at : lying;
    Object().SetLocalPosition({place.x, place.y, now.z});
    Object().SetLocalScale(Object().LocalScale() * (upright ? scale : 1 / scale));
}
