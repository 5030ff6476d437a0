#pragma once
#include "core/scenes/GameScene_Base.h"
#include "engine/Pending.h"

/// The wedding hall.
class GameScene_Wedding : public GameScene_Base {
public:
    bool CanPlayerSocialMotion() const { return PENDING("weddings", true); }
};
