#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class Kit2dSlicedSprite;
class Kit2dTiledSprite;

/// Stretches a sliced sprite between zero and its full size. If it is shorter than its two ends, the whole sprite
/// shrinks.
class MyUIProgressBar : public Component {
public:
    Ref<Kit2dSlicedSprite> slicedSpriteBar;
    Ref<Kit2dTiledSprite> spriteBarPattern; // between the two ends
    Vector2 emptyDimension, fullDimension;  // in pixels; by default, the full size is that of the sprite

    float Value() const { return value; }
    virtual void SetValue(float newValue); // 0 to 1
    void SetFullDimension(Vector2 dimension);
    void SetFullDimensionX(float width) { SetFullDimension({width, fullDimension.y}); }
    void SaveNowDimension(); // uses the sprite's current size as the full size

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnStart() override { SetValue(value); }

private:
    float value = 0;
};
