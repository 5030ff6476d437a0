/*
 * Turns a model about its y axis while the touch item is pressed. The angle is computed from the
 * start of the drag in each frame, so no rounding errors add up.
 */
#include "ground/ui/widgets/toolkit/Turntable.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(Turntable);

void Turntable::NameFields(Fields& f) { f("rotateSpeed", rotateSpeed); }

void Turntable::Take(Ref<SceneObject> newModel) {
    model = newModel;
    // The next frame then starts from the new model's rotation, not the old one's.
    drag.reset();
}

void Turntable::OnFrame() {
    const auto item = Object().Get<Kit2dUIItem>();
    if (!model || !item->IsPressed()) return drag.reset();
    const float x = item->Touch().position.x;
    if (!drag) drag = {x, model->LocalRotation()};
    // At a speed of 0.5, a finger that moves from 300 to 260 turns the model by 20 degrees.
    model->SetLocalRotation(drag->rotation * Quaternion::Euler(0, (drag->x - x) * rotateSpeed, 0));
}
