#include "ground/ui/framework/layout/GrowsUpright.h"

#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(GrowsUpright);

static constexpr Vector2 Margin{32, 32}; // both sides together, in pixels; leaves room for a frame

void GrowsUpright::NameFields(Fields& f) {
    f("most", most);
    f("share", share);
    f("scale", scale); // saved, so that copies made in portrait know it
    f("shown", shown);
}

float GrowsUpright::Wanted() const {
    const auto camera = Kit2dCamera::OfUI();
    if (!camera || !camera->ShowsPortrait()) return 1;
    const Rect screen = camera->UISafeAreaExtents();
    const Vector2 space = Vector2{screen.width, screen.height * share} - Margin / PixelsPerUnit;
    const Rect room = RoomOf(Object());
    float wanted = most;
    if (room.width > 0 && room.height > 0)
        wanted = std::max(1.f, std::min({most, space.x / room.width, space.y / room.height}));
    const auto parent = Object().Parent();
    const auto outer = parent ? parent->GetInParents<GrowsUpright>() : nullptr; // a popup inside an enlarged window
    return outer ? wanted / outer->scale : wanted;
}

Rect GrowsUpright::Covers() const { return Placed(RoomOf(Object()), Object().Matrix()); }

void GrowsUpright::Grow() {
    const float wanted = Wanted();
    const Vector3 now = Object().LocalScale();
    if (now == shown && wanted == scale) return;
    const Vector3 own =
        now == shown ? Vector3{now.x / scale, now.y / scale, now.z} : now; // otherwise set by an animation
    scale = wanted;
    shown = {own.x * scale, own.y * scale, own.z};
    Object().SetLocalScale(shown);
}
