#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/draw/Texture.h"

/// Shows a picture that belongs to no atlas on the sprite of its own object.
class Kit2dSpriteFromTexture : public Component {
public:
    std::shared_ptr<Texture> texture;

    /// Shows the picture about its middle, so many texels to a world unit.
    void Create(float pixelsPerMeter, std::shared_ptr<Texture> picture) {
        texture = std::move(picture);
        PENDING("sprites from single textures", (void)0);
    }
};
