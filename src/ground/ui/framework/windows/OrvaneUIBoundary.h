#pragma once
#include "engine/SceneObject.h"

class GrowsUpright;
class Kit2dSprite;
class OrvaneUIControl;

/// In portrait, covers the screen above and below a window, which takes up at least the area of a landscape screen. A
/// tap on it works like the back key.
class OrvaneUIBoundary : public Component {
public:
    Ref<Kit2dSprite> upperMask, lowerMask;

    void Init(Ref<OrvaneUIControl> control);
    void Spare(const SceneObject& part); // also considers a part that the window created later
    void SimulateBackbutton();
    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    void PlaceMasks();

    Ref<OrvaneUIControl> uiControl;
    std::vector<Ref<GrowsUpright>> grown; // parts of the window that can be enlarged
    float edge = 0, leastEdge = 0;        // distance of the masks from the window's middle
    double reachedAt = 0;                 // when the window last reached `edge`
};
