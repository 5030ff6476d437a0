/*
 * Turns the bone about its vertical axis, depending on where its parent faces.
 */
#include "game/character/model/components/ThreeQuarterView.h"

#include "engine/Fields.h"

COMPONENT(ThreeQuarterView);

void ThreeQuarterView::NameFields(Fields& f) { f("degrees", degrees); }

void ThreeQuarterView::OnLateFrame() {
    const float sideways = (Object().Parent()->Rotation() * Vector3{0, 0, 1}).x;
    // Cubing keeps the sign and softens small turns: at 35 degrees, sideways 1 gives 35, but 0.5
    // only about 4.4.
    const float turn = degrees * sideways * sideways * sideways;
    if (std::exchange(turned, turn) != turn) Object().SetLocalRotation(Quaternion::AngleAxis(turn, {0, 1, 0}));
}
