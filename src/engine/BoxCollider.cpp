#include "engine/BoxCollider.h"

#include "engine/Fields.h"

COMPONENT(BoxCollider);

void BoxCollider::NameFields(Fields& f) {
    f("center", center);
    f("size", size);
}
