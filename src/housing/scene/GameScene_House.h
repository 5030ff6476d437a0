/*
 * Adds a way out of the house to the base scene, marked as pending.
 */
#pragma once
#include "core/scenes/GameScene_Base.h"
#include "engine/Pending.h"

/// A house.
class GameScene_House : public GameScene_Base {
public:
    void ExitHouse() { PENDING("leaving a house"); }
};
