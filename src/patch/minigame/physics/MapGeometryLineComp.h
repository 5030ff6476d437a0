#pragma once
#include "engine/Component.h"
#include "patch/minigame/physics/Line.h"

/// Carries one line in a template. Its points are in the world, wherever its object stands.
class MapGeometryLineComp : public Component {
public:
    MapPhsysics::Line GetLine() const { return line; }
    void SetLineData(const MapPhsysics::Line& data) { line = data; }
    void NameFields(Fields& f) override;

private:
    MapPhsysics::Line line;
};
