/*
 * Turns a value from 0 to 1 into the size of a sliced sprite. SetValue is the one place that
 * resizes the sprites: OnStart and SetFullDimension pass the stored value through it, and it calls
 * OnWake first so that the full size is known. SaveNowDimension supplies the two sizes it works
 * between, the sprite's own size and the width of its two borders.
 */
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

#include "engine/EventWires.h"
#include "engine/Lerp.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(MyUIProgressBar);

void MyUIProgressBar::NameFields(Fields& f) {
    f("slicedSpriteBar", slicedSpriteBar);
    f.Optional("spriteBarPattern", spriteBarPattern);
    f("value", value);
    f("emptyDimension", emptyDimension);
    f("fullDimension", fullDimension);
    ValueAction<float>(f, "SetValue", this, &MyUIProgressBar::SetValue);
}

void MyUIProgressBar::OnWake() {
    // Measures only while no full size is set, so sizes given in the fields win and a later call
    // keeps what was measured.
    if (slicedSpriteBar && fullDimension == Vector2{}) SaveNowDimension();
}

void MyUIProgressBar::SetValue(float newValue) {
    value = Clamp01(newValue);
    if (!slicedSpriteBar) return;
    MyUIProgressBar::OnWake(); // the value may be set before the bar was ever shown
    const float width = fullDimension.x * value;
    // With a full width of 200 and ends of 40, a value of 0.5 gives a sprite 100 wide. 0.1 would
    // give 20, so the sprite stays 40 wide and is scaled by 0.5.
    const bool shrinks = width < emptyDimension.x;
    const float scale = shrinks ? width / emptyDimension.x : 1;
    slicedSpriteBar->SetDimensions(shrinks ? emptyDimension : Vector2{width, fullDimension.y});
    slicedSpriteBar->SetScale({scale, scale, 1});
    // The pattern covers what lies between the ends, 60 in the example at 0.5 and 0 while the
    // sprite shrinks. Its own scale is divided out.
    if (spriteBarPattern && spriteBarPattern->Scale().x != 0)
        spriteBarPattern->SetDimensions(
            {(slicedSpriteBar->Dimensions().x - emptyDimension.x) / spriteBarPattern->Scale().x,
             spriteBarPattern->Dimensions().y});
}

void MyUIProgressBar::SetFullDimension(Vector2 dimension) {
    fullDimension = dimension;
    SetValue(value);
}

// Call this only at full value: after SetValue(0.5) the sprite is shorter, and that size would
// become the full one.
void MyUIProgressBar::SaveNowDimension() {
    const SpriteBorder border = slicedSpriteBar->Border();
    fullDimension = slicedSpriteBar->Dimensions();
    emptyDimension = {border.left + border.right, fullDimension.y};
}
