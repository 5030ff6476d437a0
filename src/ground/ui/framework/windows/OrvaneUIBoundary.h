#pragma once
#include "engine/SceneObject.h"

class GrowsUpright;
class Kit2dSprite;
class OrvaneUIControl;

/// Covers an upright screen above and below a window, which takes at least a lying screen's shape. A tap on it is the
/// back key.
class OrvaneUIBoundary : public Component {
public:
    Ref<Kit2dSprite> upperMask, lowerMask;

    void Init(Ref<OrvaneUIControl> control);
    void Spare(const SceneObject& part); // one that the window has made since
    void SimulateBackbutton();
    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    void PlaceMasks();

    Ref<OrvaneUIControl> uiControl;
    std::vector<Ref<GrowsUpright>> grown; // parts of the window
    float edge = 0, leastEdge = 0;        // from the middle
    double reachedAt = 0;                 // when the window last reached that far
};
