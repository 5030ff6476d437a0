#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// In portrait, the layout is as wide as in landscape although the screen is narrower, so everything appears at about
/// half its size. This component enlarges its object there, as far as the screen has room. Other code can scale the
/// object as if this component didn't exist.
class GrowsUpright : public Component {
public:
    float most = 1.7f; // the largest scale, which is also that of the HUD
    float share = 1;   // how much of the screen's height it may use

    void Grow();                          // updates the scale now instead of before the frame is drawn
    float Scale() const { return scale; } // 1 in landscape
    Rect Covers() const;                  // the area that the object covers in world space

    void NameFields(Fields& f) override;
    void OnLateFrame() override { Grow(); }

private:
    float Wanted() const;

    float scale = 1;
    Vector3 shown{1, 1, 1}; // the object's own scale times `scale`
};
