#pragma once
#include "engine/SceneObject.h"

class Kit2dSprite;
class OrvaneUIControl;

/// Covers an upright screen above and below a window that has only a lying layout. A tap on it is the back key.
class OrvaneUIBoundary : public Component {
public:
    Ref<Kit2dSprite> upperMask, lowerMask;

    void Init(Ref<OrvaneUIControl> control);
    void SimulateBackbutton();
    void NameFields(Fields& f) override;

private:
    Ref<OrvaneUIControl> uiControl;
};
