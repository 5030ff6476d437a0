#include "ground/ui/framework/layout/GrowsUpright.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(GrowsUpright);

static constexpr Vector2 Margin{32, 32}; // in pixels, both sides together; a frame lies in it

void GrowsUpright::NameFields(Fields& f) { f("most", most); }

void GrowsUpright::OnLateFrame() {
    float wanted = 1;
    if (const auto camera = Kit2dCamera::OfUI(); camera && camera->ShowsPortrait()) {
        const Vector2 space = (Kit2dCamera::Reference - Margin) / PixelsPerUnit;
        const Rect room = RoomOf(Object());
        wanted = most;
        if (room.width > 0 && room.height > 0)
            wanted = std::max(1.f, std::min({most, space.x / room.width, space.y / room.height}));
    }
    const Vector3 now = Object().LocalScale();
    if (now == shown && wanted == scale) return;
    const Vector3 own =
        now == shown ? Vector3{now.x / scale, now.y / scale, now.z} : now; // else an animation has set it
    scale = wanted;
    shown = {own.x * scale, own.y * scale, own.z};
    Object().SetLocalScale(shown);
}
