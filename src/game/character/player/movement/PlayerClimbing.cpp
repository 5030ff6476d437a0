#include "engine/Clock.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/data/grid/MapGrid.h"

using enum MovementStates;

static bool IsRopeOrLadder(TILEATR tile) { return tile == TILEATR::Rope || tile == TILEATR::Ladder; }

bool PlayerBaseMovement::TryToClimb() {
    const TILEATR tile = TileAt(CurrentX(), CurrentY() - Upwards());
    if (!Upwards() || !IsRopeOrLadder(tile)) return false;
    ChangeState(Climb, tile);
    return true;
}

void PlayerBaseMovement::TransitToClimb(TILEATR tile) {
    CharacterStateContainer& state = *CharacterState;
    ResetJump();
    state.movementState = Climb;
    state.climbingVDirection = climbingHDirection = 0;
    jumpKeyBlock.on = true;
    state.isHorizontalRope = tile == TILEATR::HorizontalRope; // `tile` can also be ground through which a ladder leads
    state.isClimbIdle = (state.isHorizontalRope ? Sideways() : Upwards()) == 0;
    if (state.isHorizontalRope) {
        if (state.isClimbIdle) {
            OnHorizontalClimbIdle();
            OnClimbIdle();
        } else {
            OnClimbHori();
            OnHorizontalClimbMove();
        }
    } else {
        state.climbingVDirection = Upwards();
        if (IsRopeOrLadder(tile)) state.isRope = tile == TILEATR::Rope;
        ClimbBy(Upwards());
        if (state.isClimbIdle) {
            OnVerticalClimbIdle();
            OnClimbIdle();
        } else {
            OnChangeVClimbingDirection();
            Upwards() > 0 ? OnVerticalClimbMoveUp() : OnVerticalClimbMoveDown();
        }
    }
    SetRotation();
}

void PlayerBaseMovement::ClimbBy(int direction) {
    const float step = GetTotalMoveSpeed(movementValues.verticalClimbSpeed) * Clock::DeltaTime();
    nextPosition = {static_cast<float>(CurrentX()) * W + W * 0.5f,
                    PlayerPosition().y - static_cast<float>(direction) * step};
}

void PlayerBaseMovement::ClimbProcess(TILEATR tile) {
    CharacterStateContainer& state = *CharacterState;
    if (jumpInput && !vKeyBlock.on) return LetGo();
    if (tile == TILEATR::None) return ChangeState(Air);
    if (MapGrid::IsFlatLand(tile)) return ReachGround(tile);
    if (IsRopeOrLadder(tile)) {
        state.isRope = tile == TILEATR::Rope;
        FollowVerticalInput();
        ClimbBy(state.climbingVDirection);
    } else if (tile == TILEATR::HorizontalRope) {
        state.isHorizontalRope = true;
        FollowHorizontalInput();
        const float step = GetTotalMoveSpeed(movementValues.horizontalClimbSpeed) * Clock::DeltaTime();
        nextPosition = {state.playerPosition.x + static_cast<float>(climbingHDirection) * step,
                        static_cast<float>(CurrentY()) * H + H * 0.5f};
    }
}

// Leaves the rope or ladder: the character drops if down is pressed, otherwise it jumps off.
void PlayerBaseMovement::LetGo() {
    vKeyBlock.on = true;
    if (Upwards() < 0) {
        movingSpeed = 0;
        if (!CharacterState->isHorizontalRope) SetRotation();
        fallingSpeed = startOfFall;
        jumpKeyBlock.on = true;
        firstJump = secondJump = jumpInput = false;
    }
    ChangeState(Air);
}

void PlayerBaseMovement::FollowVerticalInput() {
    CharacterStateContainer& state = *CharacterState;
    if (std::exchange(state.climbingVDirection, Upwards()) == Upwards()) return;
    const bool rested = std::exchange(state.isClimbIdle, Upwards() == 0);
    if (Upwards()) {
        rested ? OnClimbVert() : OnChangeVClimbingDirection();
        Upwards() > 0 ? OnVerticalClimbMoveUp() : OnVerticalClimbMoveDown();
    } else if (!rested) {
        OnClimbIdle();
        OnVerticalClimbIdle();
    }
}

void PlayerBaseMovement::FollowHorizontalInput() {
    CharacterStateContainer& state = *CharacterState;
    if (std::exchange(climbingHDirection, Sideways()) == Sideways()) return;
    if (Sideways()) state.movingDirection = Sideways();
    state.facingDirection = state.movingDirection;
    const bool rested = std::exchange(state.isClimbIdle, Sideways() == 0);
    if (Sideways()) {
        SetRotation();
        rested ? OnClimbHori() : OnChangeHClimbingDirection();
        OnHorizontalClimbMove();
    } else if (!rested) {
        OnClimbIdle();
        OnHorizontalClimbIdle();
    }
}

// The character has reached a ground tile. If the rope continues through it, the character keeps climbing; otherwise it
// stands there.
void PlayerBaseMovement::ReachGround(TILEATR tile) {
    const float surface = tile == TILEATR::LowLand   ? static_cast<float>(CurrentY() + 1) * H - 0.0001f
                          : tile == TILEATR::MidLand ? static_cast<float>(nextY) * H + H * 0.5f
                                                     : static_cast<float>(nextY) * H + 0.0001f;
    const int direction = CurrentClimbingVDirection();
    for (int side : {1, -1}) {
        const TILEATR beyond = TileAt(CurrentX(), CurrentY() - side);
        if (direction == -side || !IsRopeOrLadder(beyond)) continue;
        ClimbBy(direction);
        if (side > 0 ? nextPosition.y > surface : nextPosition.y < surface) continue;
        ladderYield = 0;
        return ClimbProcess(beyond);
    }
    nextTile = tile;
    nextX = CurrentX();
    nextY = CurrentY();
    SetNextPosition();
    if (Upwards() && ladderYield <= ladderMaxYield) {
        ladderYield++;
    } else {
        ladderYield = 0;
        StandOrRun();
    }
}
