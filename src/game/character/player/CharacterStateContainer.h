#pragma once
#include "engine/Vector.h"
#include "ground/core/ValueSets.h"

#include <string>

enum class TILEATR : int;
enum class MovementStates : int { None = 0, Idle = 1, Move = 2, Air = 3, Climb = 4 };

/// What the components of one player, pet or monster share about its state.
struct CharacterStateContainer {
    int characterID = 0;
    std::string name;
    Faction faction = Faction::None;
    bool isDying = false, isAttacking = false, isBattleMode = false, isCharging = false;
    bool IsProposing = false; // or being proposed to

    // Written by the movement.
    MovementStates movementState = MovementStates::None;
    int facingDirection = 1, movingDirection = 1; // 1 is right; the facing is 0 for a moment while a rope is sought
    int climbingVDirection = 1;                   // 1 is up
    bool isKnockback = false, isFalling = false, isRope = false, isHorizontalRope = false, isClimbIdle = false;
    Vector2 playerPosition;                               // world units, y downwards
    int currentX = 0, currentY = 0, nextX = 0, nextY = 0; // tiles: where the last step began, and where it led
    TILEATR currentTile{}, nextTile{};

    // Written by buffs and status effects.
    float extraSpeed = 0;                                     // as a part of the base speed
    int moveCounter = 0, attackCounter = 0, skillCounter = 0; // how many effects prevent each

    bool CanMove() const { return moveCounter == 0; }
    bool CanAttack() const;
    bool CanUseSkill() const { return skillCounter == 0 && attackCounter == 0; }
    bool IsIdle() const { return !isAttacking && !isBattleMode && !isDying && movementState == MovementStates::Idle; }

    // The stretch of ground, or the rope, that the tile belongs to.
    int currentATRLine() const;
    int nextATRLine() const;
};
