#include "ground/ui/framework/layout/UprightPlace.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(UprightPlace);

void UprightPlace::NameFields(Fields& f) {
    InPixels(f, "at", at);
    f("up", up);
    f("scale", scale);
    f("lying", lying); // saved, so that copies made in portrait know it
    f("height", height);
}

void UprightPlace::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    const float wanted = camera && camera->ShowsPortrait() ? camera->UISafeAreaExtents().height : 0;
    const float before = std::exchange(height, wanted);
    const bool upright = wanted > 0, turned = upright != (before > 0);
    if (!turned && (up == 0 || wanted == before)) return;
    const Vector3 now = Object().LocalPosition();
    if (turned && upright) lying = now.XY();
    const Vector2 place = !upright ? lying : std::isnan(at.x) ? now.XY() : at + Vector2{0, up * height};
    Object().SetLocalPosition({place.x, place.y, now.z});
    if (turned) Object().SetLocalScale(Object().LocalScale() * (upright ? scale : 1 / scale));
}
