#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Sets the size of its object in portrait, in pixels. An axis without a value keeps its size. This applies to the
/// Cell, the picture, the scroll area with its bar, and the touch area or the width at which a text wraps:
///     "List": {"like": "Kit/List", "$width": 800, "$height": 300, "UprightSize": {"size": [500, 700]}}
class UprightSize : public Component {
public:
    Vector2 size;

    void NameFields(Fields& f) override;
    void OnWake() override { OnLateFrame(); }
    void OnLateFrame() override;

private:
    Vector2 Now() const;
    void GrowBy(Vector2 units);

    Vector2 grown; // added to the object's size in portrait
    bool isUpright = false;
};
