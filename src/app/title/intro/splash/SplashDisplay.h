#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class Kit2dSprite;
class Kit2dSpriteFromTexture;
class Texture;

/// Shows a splash picture on a background that fills the screen. Both have the same tint.
class SplashDisplay : public Component {
public:
    Ref<Kit2dSpriteFromTexture> splashSprite;
    Ref<Kit2dSprite> background;

    void SetTexture(std::shared_ptr<Texture> texture, Color color);
    void SetColor(Color color);
    void NameFields(Fields& f) override;
};
