#pragma once
#include "engine/sprites/Kit2dSprite.h"

/// Shows as much of its picture as a hand has swept that turns about the middle, from the top to the left.
class Kit2dRadialFillSprite : public Kit2dSprite {
public:
    float FillAngle() const { return fillAngle; } // from 0 to 1
    void SetFillAngle(float fill);
    bool InvertFill() const { return invertFill; } // clockwise
    void SetInvertFill(bool invert) { Change(invertFill, invert); }
    void NameFields(Fields& f) override;

protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;

private:
    float fillAngle = 1;
    bool invertFill = false;
};
