#pragma once

enum class MovementStates : int { None = 0, Idle = 1, Move = 2, Air = 3, Climb = 4 };

/// What a character's components share about its state.
struct CharacterStateContainer {
    MovementStates movementState = MovementStates::None;
    bool isDying = false, isAttacking = false, isBattleMode = false, isCharging = false, isKnockback = false;
    bool isFalling = false, isRope = false, isHorizontalRope = false, isClimbIdle = false;
    int facingDirection = 1;    // 1 is right
    int climbingVDirection = 0; // 1 is up
};
