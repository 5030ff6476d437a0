/*
 * Turns the AI's steering into movement over the tile map. InitMonster places the monster and
 * builds its patrol; after that SetInput only stores raw input, which ProcessInput passes on while
 * the monster is free to move. UpdateFunction then works out speed, tile and next position, lets
 * the current state (Idle, Move or Air) correct them, and applies the result. Overrides such as
 * dashes replace the speeds and suspend the state changes that input would cause. RotationProcess
 * turns the model separately, by the distance it really moved.
 */
#include "game/monster/body/MonsterMovement.h"

#include <numbers>

#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "game/hub/GameScene_Base.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/world/grid/CommonUtilGround.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/monsters/RandomDataManager.h"

COMPONENT(MonsterMovement);
COMPONENT(MonsterPrefabData);

using enum MovementStates;

// Initialisation and position.

void MonsterMovement::InitMonster(MonsterAI& monAI) {
    const MonsterDataValues& data = monAI.monsterDatas;
    moveType = data.monsterMoveType();
    MSpawnArea = data.spawnArea();
    MBaseSpeed = data.aiMoveSpeed();
    MChaseSpeed = data.aiChaseSpeed();
    // The spawn area must be set by now, since CreateSpawnPos picks a point within it, and the
    // patrol below starts from that point.
    MSpawnPos = CreateSpawnPos(monAI);
    CharacterState->movementState = Move;
    Init(MSpawnPos);
    CalculateCurrentTile();

    const auto own = Object().GetInChildren<MonsterPrefabData>(true);
    const float degrees = own ? own->RotateAngle : MonsterSpawnManager::BaseRotateAngle();
    // A rotation of 30 degrees gives -0.5, so the model leans that far out of its pure side view.
    towardsViewer = MonsterSpawnManager::DoRotateMovement() ? -std::sin(degrees * std::numbers::pi_v<float> / 180) : 0;
    prevX = Object().Position().x;
    prevForward = {static_cast<float>(CurrentFacingDirection()), 0, towardsViewer};

    // A monster placed by the server gets a patrol that just stays at its spawn point. For the
    // others, CreateSpawnPos may already have advanced endRandSeed, so position and patrol must
    // keep drawing in this order for clients to agree.
    if (monAI.createDatas.broadCastType == eI_BroadCastType::SERVER) nPatternDatas = PatternDataValues(MSpawnPos.XY());
    else nPatternDatas = {monAI.endRandSeed, *data.monsterAIData, MSpawnPos.XY(), MSpawnArea, data.layer()};
    nPatternDatas.SetCurPatternCount();
}

Vector3 MonsterMovement::CreateSpawnPos(MonsterAI& monAI) const {
    const float left = MSpawnArea.x, right = MSpawnArea.Right();
    float x = Object().Position().x; // the monster is at the position that the server sent
    if (monAI.createDatas.broadCastType == eI_BroadCastType::TUTORIAL) {
        const auto scene = GameScene_Base::Current();
        x = std::max(left, std::min(scene ? scene->GetMonsterSpawnPos(monAI.monsterKey()) : 0, right));
    } else if (monAI.createDatas.broadCastType != eI_BroadCastType::SERVER) {
        const RandomDataManager& table = *RandomDataManager::Instance();
        // Draws in whole hundredths of a unit: a result of 337 becomes x = 3.37. The seed moves on
        // by one, so the patrol doesn't reuse this number.
        x = static_cast<float>(table._GetRandom(monAI.endRandSeed++, RoundToInt(left * 100), RoundToInt(right * 100)));
        x /= 100;
    }
    return {x, CommonUtil::GetSpawnGround(x, MSpawnArea, monAI.monsterDatas.layer()), monsterDepth};
}

// The signs of x and y are dropped, so a height may be passed as positive or negative.
void MonsterMovement::SetToPosition(float x, float y) {
    nextPosition = {std::fabs(x), std::fabs(y)};
    TrimNextPositionByPatrolBoundaries();
    ApplyNextPosition(false);
}

void MonsterMovement::SetToPatternPosition() {
    const Vector2 point = nPatternDatas.NextPos();
    SetToPosition(point.x, point.y + 0.1f); // slightly above the ground, so that the next step lands on it
}

void MonsterMovement::TrimNextPositionByPatrolBoundaries() {
    TrimNextPosition();
    // Walking monsters are also held between the left and right ends of their spawn area; flying
    // ones may leave it.
    if (!Flies()) nextPosition.x = std::max(MSpawnArea.x, std::min(nextPosition.x, MSpawnArea.Right()));
}

// Steering.

void MonsterMovement::SetInput(HORIZONTALINPUT h, VERTICALINPUT v, float moveSpeed) {
    // Stored before the early return, so that a flying monster can be steered straight up or down.
    // With h NONE the forward speed becomes 0, but rawHInput keeps its last direction.
    rawVInput = v;
    movementValues.baseForwardSpeed = h == HORIZONTALINPUT::NONE ? 0 : moveSpeed;
    if (h == HORIZONTALINPUT::NONE) return;
    rawHInput = h;
    if (moveSpeed == 0) LookAtTarget(static_cast<int>(h));
}

void MonsterMovement::LookAtTarget(int dir) {
    // prevDir is set too, because RotationProcess would otherwise see no movement and leave the
    // model facing the old way.
    if (dir != 0) CharacterState->facingDirection = CharacterState->movingDirection = prevDir = dir;
}

void MonsterMovement::GetSyncSpeed(Vector2 target, float stateTime, float moveSpeed, float& syncMoveSpeed,
                                   float& syncAnimSpeed) {
    syncMoveSpeed = moveSpeed;
    syncAnimSpeed = 1;
    // Keeps the normal speeds and avoids dividing by zero below.
    if (stateTime == 0 || moveSpeed == 0) return;
    const Vector2 way = target - Object().Position().XY();
    // With a normal speed of 2 and 2 seconds left, a target 6 units away gives speed 3 and
    // animation speed 1.5. At 10 units the speed of 5 is cut to 4, and the animation stays at its
    // limit of 1.5. Walking monsters count horizontal distance alone.
    syncMoveSpeed = std::max(0.f, std::min((Flies() ? way.Length() : std::fabs(way.x)) / stateTime, 2 * moveSpeed));
    syncAnimSpeed = std::clamp(syncMoveSpeed / moveSpeed, ANIM_MIN_SPEED, ANIM_MAX_SPEED);
    if (Flies()) fallingSpeed = syncMoveSpeed;
}

void MonsterMovement::SpecialState(MovementOverrideType type, float duration, float speedx, float speedy, float delay,
                                   int direction) {
    overrideValues.InvokeOverride(type, duration, speedx, speedy, delay, direction);
}

// Looks at the column ahead. At the map's ends it answers true within 0.003 of the spawn area's
// border; a wall counts unless the monster is heading the other way. Otherwise flat land must be
// followed by three empty tiles, above, level and below, which means a drop and not a slope.
bool MonsterMovement::TurnBack(int) {
    const int column = CurrentX() + CurrentMovingDirection(), row = CurrentY();
    if (column == 0 || column == mapWidth) {
        const float x = Object().Position().x;
        return x >= MSpawnArea.Right() - 0.003f || x <= MSpawnArea.x + 0.003f;
    }
    if (TileAt(column, row) == TILEATR::RightWall) return Direction() >= 0;
    if (TileAt(column, row) == TILEATR::LeftWall) return Direction() <= 0;
    const auto isEmpty = [&](int dy) { return TileAt(column, row + dy) == TILEATR::None; };
    return MapGrid::IsFlatLand(nextTile) && isEmpty(-1) && isEmpty(0) && isEmpty(1);
}

// The fixed step.

/// Unlike players, monsters can move while attacking. Dash attacks need that.
void MonsterMovement::ProcessInput() {
    // The raw input stays untouched, so steering resumes by itself once the monster can move
    // again.
    const bool isFree = canControl && CharacterState->CanMove();
    horizontalInput = isFree ? rawHInput : HORIZONTALINPUT::NONE;
    verticalInput = isFree ? rawVInput : VERTICALINPUT::NONE;
}

void MonsterMovement::UpdateFunction() {
    // This is a reference, so a change to Move or Air made by CalculateSpeed already selects the
    // process below in the same step.
    const MovementStates& state = CharacterState->movementState;
    if (CharacterState->isDying || state == None) return;
    CalculateSpeed();
    CalculateCurrentTile();
    CalculateNextPosition();
    if (state == Idle) IdleProcess();
    else if (state == Move) MoveProcess();
    else if (state == Air) Flies() ? AirborneProcess_FLY() : AirborneProcess();
    // Trimmed a second time, because the state's process may have moved nextPosition since
    // CalculateNextPosition.
    TrimNextPositionByPatrolBoundaries();
    ApplyNextPosition(true);
    OnUpdated();
}

void MonsterMovement::CalculateSpeed() {
    MovementStates& state = CharacterState->movementState;
    if (overrideValues.toggle) {
        // A speed of 0 means that the override leaves this axis alone. The state is set directly,
        // not through ChangeState, whose TransitToAirborne would reset a walking monster's
        // fallingSpeed to 0 and so cancel a launch.
        if (const float x = overrideValues.GetSpeedX(); x != 0) {
            movingSpeed = x;
            if (state == Idle) state = Move;
        }
        if (const float y = overrideValues.GetSpeedY(); y != 0) {
            fallingSpeed = y;
            state = Air;
        }
    }
    if (state == Air && !Flies()) AccelerateFall();
}

void MonsterMovement::CalculateNextPosition() {
    // Positive values lead down, towards the row nextY + 1. For a flying monster fallingSpeed is
    // just the size of its vertical speed, and the input gives the direction.
    const float down = Flies() ? -static_cast<float>(verticalInput) * fallingSpeed : fallingSpeed;
    nextPosition = PlayerPosition() + Vector2{movingSpeed, down} * Clock::DeltaTime();
    TrimNextPositionByPatrolBoundaries();
    CalculateNextTile();
}

void MonsterMovement::IdleProcess() {
    const bool rises = Flies() && verticalInput != VERTICALINPUT::NONE;
    if (!overrideValues.toggle && (rises || Direction() != 0)) {
        // Drops the step calculated so far, so that the new state starts from where the monster
        // stands.
        Stay();
        return ChangeState(rises ? Air : Move, nextTile);
    }
    if (!Flies()) SetNextPosition();
    else if (!overrideValues.toggle) movingSpeed = fallingSpeed = 0;
}

void MonsterMovement::MoveProcess() {
    // During an override missing input doesn't lead to Idle, so a dash carries on without
    // steering.
    if (!overrideValues.toggle) {
        if (Flies() && verticalInput != VERTICALINPUT::NONE) return ChangeState(Air, nextTile);
        if (Direction() == 0) return ChangeState(Idle, nextTile);
        Face(Direction());
    }
    GoAhead();
    if (!Flies()) SetNextPosition();
}

void MonsterMovement::AirborneProcess() {
    if (!overrideValues.toggle) Face(Direction());
    // A monster that is still rising can't land, or a launch would end on the ground where it
    // began.
    if (fallingSpeed <= 0 || !IsOnLand()) return;
    SetNextPosition();
    ChangeState(Direction() != 0 ? Move : Idle, nextTile);
}

void MonsterMovement::AirborneProcess_FLY() {
    if (overrideValues.toggle) return;
    // Unlike Face, this also stores 0, for a monster flying straight up or down.
    CharacterState->facingDirection = Direction();
    GoAhead();
}

// Handles an empty next tile. Land one row lower is followed as a slope; with nothing there, a
// walking monster starts to fall and a flying one carries on.
void MonsterMovement::NoneTile() {
    if (const TILEATR below = TileAt(nextX, nextY + 1); below != TILEATR::None) { // the monster is walking down a slope
        nextY++;
        nextTile = below;
        SetNextPosition();
    } else if (!Flies()) TransitToAirborne();
}

// State changes.

void MonsterMovement::ChangeState(MovementStates nextState, TILEATR) {
    // Copied before the transitions, which overwrite movementState. The exit hooks run first, then
    // the transition, then the enter hook.
    const MovementStates state = CharacterState->movementState;
    if (state == Idle) OnExitIdle();
    if (state == Move) OnExitMove();
    if (state == Air) OnExitAirborne();
    if (nextState == Idle) {
        TransitToIdle();
        OnEnterIdle();
    }
    if (nextState == Move) {
        TransitToMove();
        OnEnterMove();
    }
    if (nextState == Air) {
        TransitToAirborne();
        OnEnterAirborne();
    }
}

void MonsterMovement::TransitToIdle() {
    Stay();
    if (!Flies()) fallingSpeed = 0;
    movingSpeed = 0;
    CharacterState->movementState = Idle;
    SetNextPosition();
}

void MonsterMovement::TransitToMove() {
    // A flying monster keeps this value, since GetSyncSpeed stores its vertical speed here.
    if (!Flies()) fallingSpeed = 0;
    CharacterState->movementState = Move;
    Face(Direction());
    GoAhead();
}

void MonsterMovement::TransitToAirborne() {
    CharacterState->movementState = Air;
    if (Flies()) CharacterState->facingDirection = Direction();
    else fallingSpeed = 0;
    Face(Direction());
    GoAhead();
}

void MonsterMovement::Stay() {
    nextPosition = PlayerPosition();
    CalculateNextTile();
}

void MonsterMovement::Face(int direction) {
    if (direction != 0) CharacterState->facingDirection = direction;
}

void MonsterMovement::GoAhead() {
    const int facing = CurrentFacingDirection();
    movingSpeed = static_cast<float>(facing) * GetMaxHorizontalSpeed();
    if (facing != 0) CharacterState->movingDirection = facing;
}

void MonsterMovement::RotationProcess() {
    // prevX is updated before the checks, so movement during an attack isn't added to the first
    // step after it.
    const float x = Object().Position().x, dx = x - std::exchange(prevX, x);
    if (CharacterState->isDying) return;
    Vector3 forward = prevForward;
    if (CharacterState->isAttacking && CurrentFacingDirection() != 0) {
        prevDir = CurrentFacingDirection();
        // An attacking monster snaps into pure side view, without the lean towards the viewer.
        forward = {static_cast<float>(prevDir), 0, 0};
    } else {
        if (dx != 0) prevDir = dx > 0 ? 1 : -1;
        // Covers 40% of the remaining turn per call: from right to left, x goes 1, 0.2, -0.28,
        // -0.568 and so on.
        if (prevDir != 0) forward = Lerp(forward, {static_cast<float>(prevDir), 0, towardsViewer}, 0.4f);
    }
    SetRotation(forward.x, forward.y, forward.z, false);
    prevForward = forward;
}
