#include "ground/ui/framework/layout/Attachments.h"

#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(Backing);
COMPONENT(Pin);
COMPONENT(ScreenPin);

static void MoveTo(SceneObject& object, Vector2 place) {
    if (object.LocalPosition().XY() != place) object.SetLocalPosition({place.x, place.y, object.LocalPosition().z});
}

void Backing::NameFields(Fields& f) { InPixels(f, "margin", margin); }

void Backing::OnLateFrame() {
    const Rect room = RoomOf(*Object().Parent());
    MoveTo(Object(), CenterOf(room));
    Object().Get<Kit2dSprite>()->SetDimensions((SizeOf(room) + margin * 2) * PixelsPerUnit);
}

void Pin::NameFields(Fields& f) {
    f("to", to);
    InPixels(f, "offset", offset);
}

void Pin::OnLateFrame() {
    const Rect room = RoomOf(*Object().Parent());
    MoveTo(Object(), CenterOf(room) + AnchorOffset(to, SizeOf(room)) + offset);
}

void ScreenPin::NameFields(Fields& f) {
    Pin::NameFields(f);
    f("turnsOver", turnsOver);
}

void ScreenPin::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    if (!camera) return;
    const Rect safe = camera->ScreenSafeAreaExtents();
    const SceneObject& parent = *Object().Parent();
    const Vector2 edge = AnchorOffset(to, SizeOf(safe)) * (turnsOver && camera->ShowsPortrait() ? -1.f : 1.f);
    const Vector2 way = CenterOf(safe) + edge - parent.Position().XY();
    const Vector3 scale = parent.WorldScale();
    MoveTo(Object(), Vector2{way.x / scale.x, way.y / scale.y} + offset);
}
