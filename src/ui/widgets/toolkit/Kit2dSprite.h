#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// Shows one picture of a sprite collection.
class Kit2dSprite : public Component {
public:
    std::string spriteName;
    void SetSprite(std::string name) {
        spriteName = std::move(name);
        PENDING("sprites of collections");
    }
};
