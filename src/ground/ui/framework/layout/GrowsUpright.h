#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// An upright screen is as many pixels wide as a lying one, so all shows at half its size. There this enlarges its
/// object, as far as the screen has room for it. Whoever else scales the object needn't know of that.
class GrowsUpright : public Component {
public:
    float most = 1.7f; // as the HUD does
    float share = 1;   // of the screen's height

    void Grow();                          // now, and not only before the frame is drawn
    float Scale() const { return scale; } // 1 on a lying screen
    Rect Covers() const;                  // in the world

    void NameFields(Fields& f) override;
    void OnLateFrame() override { Grow(); }

private:
    float Wanted() const;

    float scale = 1;
    Vector3 shown{1, 1, 1}; // with what the object's own scale adds
};
