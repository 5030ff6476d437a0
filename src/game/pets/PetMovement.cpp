#include "game/pets/PetMovement.h"

#include "engine/Clock.h"
#include "game/pets/PetAI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

COMPONENT(PetMovement);

using enum MovementStates;

static constexpr float StartOfFall = 0.099999994f;

static const ExtendedATR& About(TILEATR tile) { return ExtendedATR::GetATRInfo(tile); }
static bool Blocks(TILEATR tile) {
    return About(tile).IsWall() || About(tile).IsCeiling() || About(tile).IsHorizontalRope();
}

// Position.

void PetMovement::Init(Vector3 position) {
    if (!Object().Get<PetAI>()) OrvaneUIManager::DebugBreakPopup("Cannot find pet ai");
    ACharacterMovement::Init(position);
}

void PetMovement::ForceState(const ACharacterMovement& source) {
    SetToPosition(source.PlayerPosition().x, source.PlayerPosition().y);
    movingSpeed = source.CurrentMovingSpeed();
    fallingSpeed = source.CurrentFallingSpeed();
    CharacterState->facingDirection = source.CurrentFacingDirection();
    CharacterState->isFalling = source.IsFalling();
    firstJump = source.FirstJump();
    secondJump = source.SecondJump();
    horizontalInput = source.HorizontalInput();
    jumpInput = source.rawJumpInput;
    AutoSetState();
}

void PetMovement::AutoSetState() {
    if (!GameSettingsManager::Instance()->loaded || mapATRData.Columns() == 0) return;
    CalculateCurrentTile();
    ChangeState(About(CurrentTile()).IsLand() ? Idle : Air, CurrentTile());
    SetRotation();
    ApplyNextPosition(false);
}

bool PetMovement::TurnBack(int direction) {
    const int column = CurrentX() + direction;
    if (direction == 0 || mapATRData.Columns() == 0 || column <= 0 || column >= mapWidth - 1) return true;
    const TILEATR tile = TileAt(column, CurrentY());
    if (tile == TILEATR::None) return TileAt(column, CurrentY() + 1) == TILEATR::None;
    return Blocks(tile);
}

// The fixed step.

void PetMovement::UpdateFunction() {
    const MovementStates& state = CharacterState->movementState;
    if (state == None) return;
    CalculateSpeed();
    CalculateCurrentTile();
    CalculateNextPosition();
    if (state == Idle) IdleProcess();
    else if (state == Air) AirborneProcess();
    else if (state == Move) MoveProcess();
    TrimNextPosition();
    const int column = ColumnOf(nextPosition.x);
    KeepOutOfWall(TileAt(column, CurrentY()), column);
    ApplyNextPosition(true);
    OnUpdated();
}

void PetMovement::CalculateSpeed() {
    if (CharacterState->movementState == Air) AccelerateFall();
}

void PetMovement::CalculateNextPosition() {
    nextPosition = PlayerPosition() + Vector2{movingSpeed, fallingSpeed} * Clock::DeltaTime();
    TrimNextPosition();
    CalculateNextTile();
    if (KeepOutOfWall(nextTile, nextX)) CalculateNextTile();
}

void PetMovement::IdleProcess() {
    nextPosition = PlayerPosition();
    CalculateNextTile();
    if (jumpInput) ChangeState(Air, nextTile);
    else if (Sideways()) ChangeState(Move, nextTile);
    else SetNextPosition();
}

void PetMovement::MoveProcess() {
    if (jumpInput) return ChangeState(Air, nextTile);
    if (!Sideways()) return ChangeState(Idle, nextTile);
    if (std::exchange(CharacterState->facingDirection, Sideways()) != Sideways()) SetRotation();
    if (CurrentTile() == TILEATR::HorizontalRope) return ChangeState(Air, nextTile);
    Run();
    SetNextPosition();
}

void PetMovement::AirborneProcess() {
    CharacterStateContainer& state = *CharacterState;
    if (fallingSpeed < 0) {
        state.isFalling = false;
        if (nextTile == TILEATR::Ceiling) fallingSpeed = 0;
        return;
    }
    if (!std::exchange(state.isFalling, true)) OnFallDown();
    if (jumpInput && !(firstJump && secondJump)) return Jump();
    if (!IsOnLand() || Blocks(nextTile)) return;
    SetNextPosition();
    ChangeState(Sideways() ? Move : Idle, nextTile);
}

void PetMovement::Jump() {
    const bool second = std::exchange(firstJump, true);
    if (second) secondJump = true;
    fallingSpeed = -JumpPower();
    if (Sideways()) {
        CharacterState->facingDirection = CharacterState->movingDirection = Sideways();
        movingSpeed = static_cast<float>(Sideways()) * movementValues.jumpForwardSpeed;
    }
    second ? OnSecondJump() : OnFirstJump();
}

void PetMovement::NoneTile() {
    if (TileAt(nextX, nextY + 1) == TILEATR::None) return ChangeState(Air, nextTile);
    nextTile = TileAt(nextX, ++nextY); // the pet is walking down a slope
    SetNextPosition();
}

// State changes.

void PetMovement::ChangeState(MovementStates nextState, TILEATR) {
    const MovementStates state = CharacterState->movementState;
    if (state == Idle) OnExitIdle();
    if (state == Air) OnExitAirborne();
    if (state == Move) OnExitMove();
    if (nextState == Idle) {
        TransitToIdle();
        OnEnterIdle();
    }
    if (nextState == Air) {
        TransitToAirborne();
        OnEnterAirborne();
    }
    if (nextState == Move) {
        TransitToMove();
        OnEnterMove();
    }
}

void PetMovement::ResetJump() {
    jumping = firstJump = secondJump = false;
    fallingSpeed = 0;
}

void PetMovement::TransitToIdle() {
    movingSpeed = 0;
    ResetJump();
    CharacterState->movementState = Idle;
    SetRotation();
}

void PetMovement::TransitToMove() {
    ResetJump();
    CharacterState->movementState = Move;
    if (Sideways()) CharacterState->facingDirection = Sideways();
    Run();
    SetRotation();
}

void PetMovement::Run() {
    movingSpeed = static_cast<float>(CurrentFacingDirection()) * MaxForwardSpeed();
    CharacterState->movingDirection = CurrentFacingDirection();
}

void PetMovement::TransitToAirborne() {
    CharacterStateContainer& state = *CharacterState;
    state.movementState = Air;
    if (Sideways()) state.facingDirection = Sideways();
    movingSpeed = static_cast<float>(Sideways()) * movementValues.jumpForwardSpeed;
    state.movingDirection = state.facingDirection;
    SetRotation();

    const bool again = jumping, jumps = jumpInput && !(again && secondJump);
    fallingSpeed = jumps ? -JumpPower() : StartOfFall;
    state.isFalling = !jumps;
    if (!jumps) OnFallDown();
    else if (again) {
        secondJump = true;
        OnSecondJump();
    } else {
        jumping = firstJump = true;
        OnFirstJump();
    }
}
