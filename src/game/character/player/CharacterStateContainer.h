#pragma once
#include "engine/Vector.h"
#include "ground/core/ValueSets.h"

#include <string>

enum class TILEATR : int;
enum class MovementStates : int { None = 0, Idle = 1, Move = 2, Air = 3, Climb = 4 };

/// The state shared by the components of one player, pet or monster.
struct CharacterStateContainer {
    int characterID = 0;
    std::string name;
    Faction faction = Faction::None;
    bool isDying = false, isAttacking = false, isBattleMode = false, isCharging = false;
    bool IsProposing = false; // true while proposing or being proposed to

    // Written by the movement.
    MovementStates movementState = MovementStates::None;
    int facingDirection = 1, movingDirection = 1; // 1 is right; facing is briefly 0 while looking for a rope
    int climbingVDirection = 1;                   // 1 is up
    bool isKnockback = false, isFalling = false, isRope = false, isHorizontalRope = false, isClimbIdle = false;
    Vector2 playerPosition;                               // in world units; y points down
    int currentX = 0, currentY = 0, nextX = 0, nextY = 0; // the tiles before and after the last step
    TILEATR currentTile{}, nextTile{};

    // Written by buffs and status effects.
    float extraSpeed = 0; // as a fraction of the base speed
    // how many effects currently prevent moving, attacking and using skills
    int moveCounter = 0, attackCounter = 0, skillCounter = 0;

    bool CanMove() const { return moveCounter == 0; }
    bool CanAttack() const;
    bool CanUseSkill() const { return skillCounter == 0 && attackCounter == 0; }
    bool IsIdle() const { return !isAttacking && !isBattleMode && !isDying && movementState == MovementStates::Idle; }

    // The number of the platform or rope to which the current tile belongs.
    int currentATRLine() const;
    int nextATRLine() const;
};
