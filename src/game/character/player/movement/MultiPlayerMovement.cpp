#include "game/character/player/movement/MultiPlayerMovement.h"

#include "engine/Clock.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerMulti.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

COMPONENT(MultiPlayerMovement);

using Kind = MovementPacketType;

static constexpr size_t MostWaiting = 10;

static Vector2 PositionOf(const MovementPacket& record) {
    return {static_cast<float>(record.posx) / 100, static_cast<float>(record.posy) / -100};
}
static int FacingOf(const MovementPacket& record) { return record.facingRight ? 1 : -1; }

static bool IsDirectProceed(Kind kind) {
    return kind == Kind::JumpUp || kind == Kind::ChangeFacingDirection || kind == Kind::Attack;
}
static bool IsMove(Kind kind) {
    return kind == Kind::HorizontalMove || kind == Kind::ClimbVerticalMove || kind == Kind::ClimbHorizontalMove;
}
static bool IsRest(Kind kind) { return kind == Kind::Idle || kind == Kind::ClimbIdle; }

void MultiPlayerMovement::NameFields(Fields& f) {
    PlayerBaseMovement::NameFields(f);
    f("autoBreakOnException", autoBreakOnException);
    f("positionErrorMaxTime", positionErrorMaxTime);
    f("tolerance", tolerance);
}

void MultiPlayerMovement::Init(Vector3 position) {
    PlayerBaseMovement::Init(position);
    movementList.clear();
}

/// Keeps the current record and the next one, so that the character continues to walk or climb. Drops all later
/// records.
void MultiPlayerMovement::AutoSetState() {
    PlayerBaseMovement::AutoSetState();
    if (movementList.size() > 2) movementList.erase(movementList.begin() + 2, movementList.end());
}

// The list of records.

void MultiPlayerMovement::Admit(MovementPacket record) {
    if (record.packetType == Kind::Blocked) record.packetType = Kind::HorizontalMove;
    const Vector2 away = PositionOf(record) - PlayerPosition();
    const bool isNear = std::fabs(away.x) < GetMaxHorizontalSpeed() * positionErrorMaxTime &&
                        std::fabs(away.y) < movementValues.maxFallSpeed * positionErrorMaxTime;
    if (!isNear || movementList.size() >= MostWaiting) {
        if (autoBreakOnException) OrvaneUIManager::DebugBreakPopup("AutoBreakOnException");
        SnapTo(PositionOf(record));
        movementList.clear();
    }
    movementList.push_back(record);
    if (movementList.size() > 1) packetTransitPos = PositionOf(movementList[1]);
}

void MultiPlayerMovement::Flush(size_t first, size_t count) {
    counter = 0;
    const auto at = [this](size_t index) { return movementList.begin() + std::min(index, movementList.size()); };
    movementList.erase(at(first), at(first + count));
    if (!movementList.empty()) packetTransitPos = PositionOf(movementList[movementList.size() > 1 ? 1 : 0]);
}

// Steps.

void MultiPlayerMovement::UpdateFunction() {
    if (!isMapLoadInit) return;
    SetInput({}, {}, false, false);
    DeadReckoning();
    FilterInput();
    PlayerBaseMovement::UpdateFunction();
}

void MultiPlayerMovement::CalculateNextPosition() {
    nextPosition = PlayerPosition() + Vector2{movingSpeed, fallingSpeed} * Clock::DeltaTime();
    TrimNextPosition();
    CalculateNextTile();
    BlockProcess();
}

void MultiPlayerMovement::DeadReckoning() {
    if (movementList.empty()) return;
    const MovementPacket current = movementList[0]; // a copy, as the list may change below
    if (IsDirectProceed(current.packetType)) return DirectPacket(true);
    if (movementList.size() == 1) return FollowAlone(current);
    const MovementPacket next = movementList[1];
    if (IsDirectProceed(next.packetType)) return DirectPacket(false);
    const auto [dx, dy] = WayLeft();
    if (counter > tolerance || dx * dx + dy * dy < 0.01f) return ProceedPacket();
    FollowTowards(current, next);
    counter++;
}

/// Continues a movement until the next record arrives.
void MultiPlayerMovement::FollowAlone(const MovementPacket& current) {
    if (IsMove(current.packetType)) {
        const bool climbs = current.packetType == Kind::ClimbVerticalMove;
        if (InAir() || climbs) rawVInput = current.vInput;
        if (InAir() || !climbs) rawHInput = current.hInput;
    } else if (IsRest(current.packetType)) {
        SetIdleStates(current);
    } else if (current.packetType == Kind::Fall) {
        if (!InAir()) {
            rawHInput = horizontalInput = current.hInput;
            ChangeState(MovementStates::Air, CurrentTile());
        }
        if (BypassedHorizontal() || BypassedVertical()) FlushCurrentPacket();
    }
}

void MultiPlayerMovement::FollowTowards(const MovementPacket& current, const MovementPacket& next) {
    if (IsMove(current.packetType)) {
        if (IsRest(next.packetType) || InAir()) return FlushCurrentPacket();
        TakeInputs(current);
        if (current.packetType == Kind::ClimbVerticalMove ? BypassedClimbVertical() : BypassedHorizontal())
            ProceedPacket();
    } else if (IsRest(current.packetType)) {
        SetIdleStates(current);
    } else if (current.packetType == Kind::Fall) {
        if (IsRest(next.packetType) || IsMove(next.packetType)) return Land(next);
        if (nowMovementState() != MovementStates::Idle && nowMovementState() != MovementStates::Move) return;
        TakeInputs(current);
        if (BypassedHorizontal() || BypassedVertical()) ProceedPacket();
    }
}

void MultiPlayerMovement::Land(const MovementPacket& next) {
    SnapTo(PositionOf(next));
    CalculateCurrentTile();
    TakeInputs(next);
    ChangeState(next.packetType == Kind::Idle             ? MovementStates::Idle
                : next.packetType == Kind::HorizontalMove ? MovementStates::Move
                                                          : MovementStates::Climb,
                CurrentTile());
    FlushCurrentPacket();
}

/// Starts jumps, turns and attacks without waiting until the character is at the check point.
void MultiPlayerMovement::DirectPacket(bool isCurrent) {
    const size_t place = isCurrent ? 0 : 1;
    const MovementPacket record = movementList[place];
    if (record.packetType == Kind::ChangeFacingDirection) {
        size_t turns = 1;
        if (InAir()) SetFaceDirection(FacingOf(record));
        else
            while (place + turns < movementList.size() && movementList[place + turns].packetType == record.packetType)
                turns++;
        return Flush(place, turns);
    }
    Flush(0, place + 1); // remove the record first, so that a failed attack isn't repeated
    SnapTo(PositionOf(record));
    rawHInput = record.hInput;
    if (record.packetType == Kind::Attack) return playerInit->multiManager->OnArriveAttackPos(record);
    rawJumpInput = record.jumpInput;
    jumpKeyBlock.on = secondJump = false;
    ForceInput();
    fallingSpeed = 0;
}

void MultiPlayerMovement::ProceedPacket() {
    if (!IsValidState()) return;
    counter = 0;
    if (InAir()) return;
    SnapTo(packetTransitPos);
    FlushCurrentPacket();
}

void MultiPlayerMovement::SetIdleStates(const MovementPacket& record) {
    SnapTo(PositionOf(record));
    CalculateCurrentTile();
    TakeInputs(record);
    const bool stands = record.packetType == Kind::Idle;
    ChangeState(stands ? MovementStates::Idle : MovementStates::Climb, CurrentTile());
    if (stands) SetFaceDirection(FacingOf(record));
    FlushCurrentPacket();
}

/// Lets the character move: another player who jumps isn't immobilised, even if this client thinks so.
void MultiPlayerMovement::ForceInput() {
    CharacterState->moveCounter = 0;
    CharacterState->isAttacking = CharacterState->isDying = false;
    canControl = true;
    hKeyBlock.counter = vKeyBlock.counter = jumpKeyBlock.counter = 1;
}

void MultiPlayerMovement::SetFaceDirection(int direction) {
    if (std::exchange(CharacterState->facingDirection, direction) != direction) SetRotation();
}
