#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class Kit2dSlicedSprite;
class Kit2dTiledSprite;

/// A sliced sprite stretched between nothing and its full size. Shorter than its end caps, it shrinks as a whole.
class MyUIProgressBar : public Component {
public:
    Ref<Kit2dSlicedSprite> slicedSpriteBar;
    Ref<Kit2dTiledSprite> spriteBarPattern; // between the caps
    Vector2 emptyDimension, fullDimension;  // in pixels; taken from the sprite if the template gives no full size

    float Value() const { return value; }
    virtual void SetValue(float newValue); // from 0 to 1
    void SetFullDimension(Vector2 dimension);
    void SetFullDimensionX(float width) { SetFullDimension({width, fullDimension.y}); }
    void SaveNowDimension(); // the sprite as it is now is the full bar

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnStart() override { SetValue(value); }

private:
    float value = 0;
};
