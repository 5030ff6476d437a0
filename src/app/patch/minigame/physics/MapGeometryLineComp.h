#pragma once
#include "app/patch/minigame/physics/Line.h"
#include "engine/Component.h"

/// Stores a line in a template. Its points are in world space, independent of the object's position.
class MapGeometryLineComp : public Component {
public:
    MapPhsysics::Line GetLine() const { return line; }
    void SetLineData(const MapPhsysics::Line& data) { line = data; }
    void NameFields(Fields& f) override;

private:
    MapPhsysics::Line line;
};
