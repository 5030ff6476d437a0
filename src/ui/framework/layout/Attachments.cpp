/*
 * Keeps objects attached to their parent's rectangle by placing them again each late frame:
 * Backing fills the rectangle plus a margin, Pin sits at an anchor point plus an offset. Both need
 * a parent.
 */
#include "ui/framework/layout/Attachments.h"

#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(Backing);
COMPONENT(Pin);

static void MoveTo(SceneObject& object, Vector2 place) {
    // Writes the position only if it differs, and leaves z as it was.
    if (object.LocalPosition().XY() != place) object.SetLocalPosition({place.x, place.y, object.LocalPosition().z});
}

void Backing::NameFields(Fields& f) { InPixels(f, "margin", margin); }

void Backing::OnLateFrame() {
    const Rect room = RoomOf(*Object().Parent());
    MoveTo(Object(), CenterOf(room));
    // The margin counts twice, once per side: a room 2 units wide with a margin of 0.1 gives 2.2
    // units, which are then turned into pixels.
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
