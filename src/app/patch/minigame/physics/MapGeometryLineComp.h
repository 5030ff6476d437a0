#pragma once
#include "app/patch/minigame/physics/Line.h"
#include "engine/Component.h"

/// Carries one line in a template. Its points are in the world, wherever its object stands.
class MapGeometryLineComp : public Component {
public:
    MapPhsysics::Line GetLine() const { return line; }
    void SetLineData(const MapPhsysics::Line& data) { line = data; }
    void NameFields(Fields& f) override;

private:
    MapPhsysics::Line line;
};
