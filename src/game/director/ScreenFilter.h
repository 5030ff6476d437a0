#pragma once
#include "engine/sprites/Kit2dSprite.h"

class Kit2dCamera;

/// A tint over all that a camera shows, which may leave a hole. Its picture is that hole, with a solid rim.
class ScreenFilter : public Kit2dSprite {
public:
    /// Hangs it on the camera, whose shape it follows from now on.
    void Cover(Ref<Kit2dCamera> camera, float zAxis);
    void SetHole(Rect world);
    void CloseHole();

protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;

private:
    std::optional<Rect> hole; // in pixels from the middle
};
