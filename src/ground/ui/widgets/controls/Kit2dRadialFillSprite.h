#pragma once
#include "engine/sprites/Kit2dSprite.h"

/// Shows a part of its picture, like a clock hand that starts at the top, turns to the left, and uncovers what it
/// passes.
class Kit2dRadialFillSprite : public Kit2dSprite {
public:
    float FillAngle() const { return fillAngle; } // 0 to 1
    void SetFillAngle(float fill);
    bool InvertFill() const { return invertFill; } // whether the hand turns clockwise
    void SetInvertFill(bool invert) { Change(invertFill, invert); }
    void NameFields(Fields& f) override;

protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;

private:
    float fillAngle = 1;
    bool invertFill = false;
};
