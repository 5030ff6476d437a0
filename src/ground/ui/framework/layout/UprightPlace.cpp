#include "ground/ui/framework/layout/UprightPlace.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"

COMPONENT(UprightPlace);

void UprightPlace::NameFields(Fields& f) {
    InPixels(f, "at", at);
    f("scale", scale);
    f("lying", lying); // for a copy that is made upright
    f("isUpright", isUpright);
}

void UprightPlace::OnLateFrame() {
    const bool upright = IsUpright();
    if (std::exchange(isUpright, upright) == upright) return;
    const Vector3 now = Object().LocalPosition();
    if (upright) lying = now.XY();
    const Vector2 place = !upright ? lying : std::isnan(at.x) ? now.XY() : at;
    Object().SetLocalPosition({place.x, place.y, now.z});
    Object().SetLocalScale(Object().LocalScale() * (upright ? scale : 1 / scale));
}
