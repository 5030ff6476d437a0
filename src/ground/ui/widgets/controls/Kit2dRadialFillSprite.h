#pragma once
#include "engine/sprites/Kit2dSprite.h"

/// Shows only a part of its picture: what a clock hand would pass if it turned anticlockwise from the top.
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
