/*
 * Names the line's type and points as fields of the component.
 */
#include "app/patch/minigame/physics/MapGeometryLineComp.h"

#include "engine/Fields.h"

COMPONENT(MapGeometryLineComp);

void MapGeometryLineComp::NameFields(Fields& f) {
    f("lineType", line.lineType);
    f("vertices", line.vertices);
}
