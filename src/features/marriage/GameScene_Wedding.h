/*
 * Gives the wedding scene two queries, the couple's names and whether the player may use social
 * motions, both answered through PENDING.
 */
#pragma once
#include "engine/Pending.h"
#include "ground/core/scenes/GameScene_Base.h"

#include <string>

struct WeddingInfo {
    std::string FromCharacterName, ToCharacterName;
};

/// The wedding hall.
class GameScene_Wedding : public GameScene_Base {
public:
    WeddingInfo CurrentWeddingInfo() const { return PENDING("weddings", WeddingInfo{}); }
    bool CanPlayerSocialMotion() const { return PENDING("weddings", true); }
};
