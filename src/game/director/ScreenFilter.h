#pragma once
#include "engine/sprites/Kit2dSprite.h"

class Kit2dCamera;

/// Tints everything that a camera shows, optionally with a hole. The sprite's picture is that hole, with a solid
/// border.
class ScreenFilter : public Kit2dSprite {
public:
    /// Attaches the filter to the camera, and keeps it as large as the camera's view.
    void Cover(Ref<Kit2dCamera> camera, float zAxis);
    void SetHole(Rect world);
    void CloseHole();

protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;

private:
    std::optional<Rect> hole; // in pixels from the centre
};
