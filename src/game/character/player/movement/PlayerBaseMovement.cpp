#include "game/character/player/movement/PlayerBaseMovement.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"

using enum MovementStates;

static const ExtendedATR& About(TILEATR tile) { return ExtendedATR::GetATRInfo(tile); }

COMPONENT(PlayerMovement);

void PlayerBaseMovement::NameFields(Fields& f) {
    ACharacterMovement::NameFields(f);
    f("ladderMaxYield", ladderMaxYield);
    f("randMaxYield", randMaxYield);
}

// Steps.

void PlayerBaseMovement::UpdateFunction() {
    if (nowMovementState() == None) return;
    if (nowMovementState() == Climb || nowMovementState() == Move)
        movingSpeed = static_cast<float>(Sideways()) * MaxForwardSpeed();
    isSkillProcess = overrideValues.toggle;
    CalculateSpeed();
    CalculateCurrentTile();
    CalculateNextPosition();
    switch (nowMovementState()) {
    case Idle: IdleProcess(); break;
    case Move: MoveProcess(); break;
    case Air: AirborneProcess(); break;
    case Climb: ClimbProcess(CurrentTile()); break;
    case None: break;
    }
    TrimNextPosition();
    const int column = ColumnOf(nextPosition.x);
    if (KeepOutOfWall(TileAt(column, CurrentY()), column)) OnMovementBlocked();
    CalculateNextTile();
    ApplyNextPosition(true);
    OnUpdated();
}

void PlayerBaseMovement::CalculateSpeed() {
    if (overrideValues.toggle) {
        const float x = overrideValues.GetSpeedX(), y = overrideValues.GetSpeedY();
        if (x != 0) {
            if (nowMovementState() == Idle) ChangeState(Move);
            movingSpeed = x;
        }
        if (y != 0) {
            if (nowMovementState() != Air) ChangeState(Air);
            fallingSpeed = y;
        }
    }
    if (nowMovementState() == Air) AccelerateFall();
}

// Limits the movement to one tile per step, as a longer one could skip ground and walls.
static float Limited(float distance, float tileSize, const char* axis) {
    if (std::fabs(distance) <= tileSize) return distance;
    Debugs::LogErrorFormat("Moved more than a tile along {0} in a step of {1} s", axis, Clock::DeltaTime());
    return std::copysign(tileSize, distance);
}

void PlayerBaseMovement::CalculateNextPosition() {
    const Vector2 way = Vector2{movingSpeed, fallingSpeed} * Clock::DeltaTime();
    nextPosition = PlayerPosition() + Vector2{Limited(way.x, W, "x"), Limited(way.y, H, "y")};
    TrimNextPosition();
    CalculateNextTile();
    BlockProcess();
}

void PlayerBaseMovement::BlockProcess() {
    const Vector2 wanted = nextPosition;
    if (KeepOutOfWall(nextTile, nextX)) OnMovementBlocked();
    else if (isSkillProcess && nextTile == TILEATR::None && TileAt(nextX, nextY + 1) == TILEATR::None)
        nextPosition.x = PlayerPosition().x; // a skill doesn't move the character over an edge
    if (TileAt(CurrentX(), nextY) == TILEATR::Ceiling) {
        KeepBelowCeiling();
        jumpInput = false;
        OnMovementBlocked();
    }
    if (nextPosition != wanted) CalculateNextTile();
}

// On the ground.

void PlayerBaseMovement::IdleProcess() {
    nextPosition = PlayerPosition();
    nextX = CurrentX();
    nextY = CurrentY();
    nextTile = CurrentTile();
    if (isSkillProcess) return;
    if (jumpInput && !CharacterState->isAttacking) ChangeState(Air);
    else if (Sideways()) ChangeState(nextTile == TILEATR::HorizontalRope ? Climb : Move, nextTile);
    else if (Upwards()) TryToClimb();
    else SetNextPosition();
}

void PlayerBaseMovement::MoveProcess() {
    if (!isSkillProcess) {
        if (jumpInput) return ChangeState(Air);
        if (Upwards() && randYield <= randMaxYield) {
            randYield++;
        } else {
            randYield = 0;
            if (!Sideways()) return ChangeState(Idle);
        }
        if (TryToClimb()) return;
        Face(Sideways());
    }
    if (CurrentTile() == TILEATR::HorizontalRope) return ChangeState(Climb, TILEATR::HorizontalRope);
    movingSpeed = static_cast<float>(Sideways()) * MaxForwardSpeed();
    const int before = std::exchange(CharacterState->movingDirection, CurrentFacingDirection());
    SetNextPosition();
    if (CurrentMovingDirection() != before) OnChangeMovingDirection();
}

void PlayerBaseMovement::NoneTile() {
    if (TileAt(nextX, nextY + 1) == TILEATR::None) return ChangeState(Air);
    nextTile = TileAt(nextX, ++nextY);
    SetNextPosition();
}

void PlayerBaseMovement::Face(int direction) {
    if (std::exchange(CharacterState->facingDirection, direction) == direction) return;
    OnChangeFacingDirection();
    SetRotation();
}

// In the air.

void PlayerBaseMovement::AirborneProcess() {
    CharacterStateContainer& state = *CharacterState;
    if (!isSkillProcess) {
        if (Sideways()) Face(Sideways());
        if (Upwards() > 0 && !vKeyBlock.on && About(CurrentTile()).IsClimb()) return ChangeState(Climb, CurrentTile());
    }
    if (fallingSpeed < 0) {
        state.isFalling = false;
        if (nextTile == TILEATR::Ceiling) fallingSpeed = 0;
        return;
    }
    if (jumpInput && JumpInAir()) return;
    if (!std::exchange(state.isFalling, true)) OnFallDown();

    const ExtendedATR& tile = About(nextTile);
    if (tile.IsHorizontalRope()) {
        if (!vKeyBlock.on) ChangeState(Climb, nextTile);
    } else if (IsOnLand() && !tile.IsWall() && !tile.IsCeiling()) {
        SetNextPosition();
        ApplyNextPosition(false);
        StandOrRun();
    }
}

bool PlayerBaseMovement::JumpInAir() {
    if (firstJump && secondJump) return false;
    const bool second = std::exchange(firstJump, true);
    if (second) secondJump = true;
    fallingSpeed = -JumpPower();
    CharacterState->isFalling = false;
    if (Sideways()) {
        CharacterState->facingDirection = CharacterState->movingDirection = Sideways();
        SetRotation();
        movingSpeed = static_cast<float>(Sideways()) * movementValues.jumpForwardSpeed;
    }
    second ? OnSecondJump() : OnFirstJump();
    return true;
}

void PlayerBaseMovement::ResetJump() {
    jumping = firstJump = secondJump = false;
    fallingSpeed = 0;
}

// Changing state.

void PlayerBaseMovement::ChangeState(MovementStates nextState, TILEATR tile) {
    const bool stateChange = nextState != nowMovementState();
    switch (nowMovementState()) {
    case Idle: OnExitIdle(); break;
    case Move: OnExitMove(); break;
    case Air: OnExitAirborne(); break;
    case Climb:
        // So that the character turns towards the viewer over its left side.
        if (nextState == Idle && CurrentFacingDirection() == -1) SetRotation(-1, 0, 1, false);
        OnExitClimb();
        break;
    case None: break;
    }
    switch (nextState) {
    case Idle:
        TransitToIdle();
        OnEnterIdle();
        break;
    case Move:
        TransitToMove();
        isBlocked && !stateChange ? OnMovementBlocked() : OnEnterMove();
        break;
    case Air:
        TransitToAirborne();
        OnEnterAirborne();
        break;
    case Climb: TransitToClimb(tile); break;
    case None: break;
    }
    if (stateChange) OnChangeState(nextState);
}

void PlayerBaseMovement::TransitToIdle() {
    movingSpeed = 0;
    ResetJump();
    CharacterState->movementState = Idle;
    SetRotation();
}

void PlayerBaseMovement::TransitToMove() {
    CharacterStateContainer& state = *CharacterState;
    ResetJump();
    state.movementState = Move;
    if (Sideways()) state.facingDirection = Sideways();
    movingSpeed = static_cast<float>(state.facingDirection) * MaxForwardSpeed();
    isBlocked = About(TileAt(ColumnOf(state.playerPosition.x + movingSpeed * Clock::DeltaTime()), CurrentY())).IsWall();
    state.movingDirection = state.facingDirection;
    SetRotation();
}

void PlayerBaseMovement::TransitToAirborne() {
    CharacterStateContainer& state = *CharacterState;
    state.movementState = Air;
    if (Sideways()) {
        state.facingDirection = Sideways();
        movingSpeed = static_cast<float>(Sideways()) * movementValues.jumpForwardSpeed;
    }
    state.movingDirection = state.facingDirection;
    SetRotation();

    const bool jumps = jumpInput && !(jumping && secondJump);
    fallingSpeed = jumps ? -JumpPower() : startOfFall;
    if (jumps && jumping) {
        secondJump = true;
        OnSecondJump();
    } else if (jumps) {
        jumping = firstJump = true;
        OnFirstJump();
    }
    state.isFalling = fallingSpeed >= 0;
    if (state.isFalling) OnFallDown();
}

void PlayerBaseMovement::AutoSetState() {
    if (!GameSettingsManager::Instance()->loaded || mapATRData.Columns() == 0) return;
    CalculateCurrentTile();
    const TILEATR tile = CurrentTile();
    if (About(tile).IsClimb() || tile == TILEATR::HorizontalRope) ChangeState(Climb, tile);
    else ChangeState(tile == TILEATR::None ? Air : Idle);
    SetRotation();
    ApplyNextPosition(false);
}

void PlayerBaseMovement::SpecialState(MovementOverrideType type, float duration, float speedx, float speedy,
                                      float delay, int direction) {
    if (!overrideValues.toggle) overrideValues.InvokeOverride(type, duration, speedx, speedy, delay, direction);
}

void PlayerBaseMovement::ForcedSetToPosition(float x, float y) {
    SetToPosition(x, y);
    forcedSetToPosition = true;
}

void PlayerBaseMovement::OnSetRotation() {
    constexpr float tan75 = 3.732f;
    CharacterStateContainer& state = *CharacterState;
    rotateEndTime = 0;
    if (state.isDying || !model) return;
    if (state.movementState == Climb && !state.isHorizontalRope) return SetRotation(1, 0, 0, false);
    if (state.movementState == Idle && state.facingDirection == 0)
        state.facingDirection = ModelForward().x > 0 ? 1 : -1;
    if (state.facingDirection == 0) return;
    const bool atEase = state.movementState == Idle && !state.isBattleMode;
    SetRotation(static_cast<float>(state.facingDirection), 0, atEase ? -tan75 : 0, atEase);
}
