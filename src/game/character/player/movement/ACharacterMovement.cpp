#include "game/character/player/movement/ACharacterMovement.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Numbers.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/skills/SkillData.h"

static constexpr float gap = MapGrid::FixedOffset;
static constexpr float gravity = 10;
static constexpr Vector2 fallbackPosition{10, 6};

void MovementValues::NameFields(Fields& f) {
    f("baseForwardSpeed", baseForwardSpeed);
    f("jumpForwardSpeed", jumpForwardSpeed);
    f("maxFallSpeed", maxFallSpeed);
    f("baseHeight", baseHeight);
    f("verticalClimbSpeed", verticalClimbSpeed);
    f("horizontalClimbSpeed", horizontalClimbSpeed);
}

void ACharacterMovement::NameFields(Fields& f) {
    f("movementValues", movementValues);
    f("keyStateChangeTolerance", keyStateChangeTolerance);
    f("rotationTime", rotationTime);
}

// Initialisation and placement.

void ACharacterMovement::OnWake() {
    GameSettingsManager::Instance()->onATRChanged.Add(this, &ACharacterMovement::OnMapATRChanged);
    overrideValues.KnockbackStateChange.Add(this, &ACharacterMovement::SetKnockBack);
}

void ACharacterMovement::Init(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    CharacterState = root->characterState;
    PlayerHealth& health = *root->playerHealth;
    health.OnEnterBattle.Add(this, &ACharacterMovement::OnSetRotation);
    health.OnExitBattle.Add(this, &ACharacterMovement::OnSetRotation);
    health.OnRevival.Add(this, &ACharacterMovement::AutoSetState);
    health.OnDeath.Add(this, &ACharacterMovement::DeathState);
    PlayerBaseAttack& attack = *root->playerAttack;
    attack.OnPlayerAttackStart.Add(this, &ACharacterMovement::AttackStart);
    attack.OnPlayerAttackContinue.Add(this, &ACharacterMovement::AttackStart);
    if (root->IsPlayer()) attack.PreAttackSetDirection.Add(this, &ACharacterMovement::AttackReady);
    else attack.PreAttackMultiSetDirection.Add(this, &ACharacterMovement::AttackForceSetDir);
}

void ACharacterMovement::OnMapATRChanged() {
    const MapGrid& map = *GameSettingsManager::Instance();
    mapATRData = map.atrData;
    mapWidth = map.mapWidth;
    mapHeight = map.mapHeight;
    mapBound.xMin = W + gap;
    mapBound.yMin = gap;
    mapBound.xMax = mapBound.xMin + (static_cast<float>(mapWidth) * W - 2 * W - gap);
    mapBound.yMax = mapBound.yMin + (static_cast<float>(mapHeight) * H - 2 * H - gap);
}

void ACharacterMovement::Init(Vector3 position) {
    model = Object().Find("ModelRoot");
    StartMoving(position);
}

void ACharacterMovement::StartMoving(Vector3 position) {
    if (!GameSettingsManager::Instance()->loaded) return;
    OnMapATRChanged();
    nextPosition = {position.x, std::fabs(position.y)};
    const auto [x, y] = nextPosition;
    // the server rounds positions to pixels, so positions at the edge may be slightly outside
    constexpr float pixel = 0.01f;
    if (!(x >= mapBound.xMin - pixel && x <= mapBound.xMax + pixel && y >= mapBound.yMin && y < mapBound.yMax))
        nextPosition = fallbackPosition;
    zPosition = position.z;
    CalculateNextTile();
    ApplyNextPosition(false);
    CharacterState->facingDirection = 1;
    AutoSetState();
    isMapLoadInit = true;
}

void ACharacterMovement::SetToPosition(float x, float y) {
    OnSetToPositionCalled();
    nextPosition = {std::fabs(x), std::fabs(y)};
    TrimNextPosition();
    ApplyNextPosition(false);
}

// Input.

void ACharacterMovement::SetInput(HORIZONTALINPUT horizontal, VERTICALINPUT vertical, bool jump, bool) {
    rawHInput = horizontal;
    rawVInput = vertical;
    rawJumpInput = jump;
}

bool ACharacterMovement::IsValidState() const {
    return !CharacterState->isDying && !CharacterState->isAttacking && canControl && CharacterState->CanMove();
}

void ACharacterMovement::KeyBlock::Step(bool held, int tolerance) {
    if (!on) return;
    if (held) counter = 1;
    else if (++counter >= tolerance) {
        on = false;
        counter = 1;
    }
}

void ACharacterMovement::FilterInput() {
    const auto either = [](auto held, auto press) { return held != decltype(held){} ? held : press; };
    const Keys press = std::exchange(pressed, {});
    const Keys keys{either(rawHInput, press.h), either(rawVInput, press.v), rawJumpInput || press.jump};
    vKeyBlock.Step(keys.v != VERTICALINPUT::NONE, keyStateChangeTolerance);
    hKeyBlock.Step(keys.h != HORIZONTALINPUT::NONE, keyStateChangeTolerance);
    jumpKeyBlock.Step(keys.jump, keyStateChangeTolerance);
    const bool valid = IsValidState();
    horizontalInput = valid && !hKeyBlock.on ? keys.h : HORIZONTALINPUT::NONE;
    verticalInput = valid && !vKeyBlock.on ? keys.v : VERTICALINPUT::NONE;
    jumpInput = valid && !jumpKeyBlock.on && keys.jump;
}

void ACharacterMovement::OnFixedUpdate() {
    ProcessInput();
    UpdateFunction();
}

// Tiles and surfaces.

int ACharacterMovement::ColumnOf(float x) { return ToInt(x / W); }
int ACharacterMovement::RowOf(float y) { return ToInt(y / H); }

void ACharacterMovement::CalculateCurrentTile() {
    CharacterStateContainer& state = *CharacterState;
    state.currentX = ColumnOf(state.playerPosition.x);
    state.currentY = RowOf(state.playerPosition.y);
    state.currentTile = TileAt(state.currentX, state.currentY);
}

void ACharacterMovement::CalculateNextTile() {
    nextX = ColumnOf(nextPosition.x);
    nextY = RowOf(nextPosition.y);
    nextTile = TileAt(nextX, nextY);
}

bool ACharacterMovement::IsOnLand() const {
    using enum TILEATR;
    return nextTile != None && nextTile != Rope && nextTile != Ladder && nextTile != HorizontalRope;
}

bool ACharacterMovement::KeepOutOfWall(TILEATR tile, int column) {
    float& x = nextPosition.x;
    if (tile == TILEATR::RightWall) x = std::min(x, static_cast<float>(column) * W - gap);
    else if (tile == TILEATR::LeftWall) x = std::max(x, static_cast<float>(column + 1) * W + gap);
    else return false;
    return true;
}

void ACharacterMovement::KeepBelowCeiling() {
    nextPosition.y = std::max(nextPosition.y, static_cast<float>(nextY) * H + gap);
}

void ACharacterMovement::SetNextPosition() {
    using enum TILEATR;
    if (nextTile == None) return NoneTile();
    if (nextTile == PushUp) {
        nextTile = TileAt(nextX, --nextY);
        if (nextTile == None) return Debugs::LogError("FAIL : SetNextPosition : Map Exception!");
        if (nextTile == PushUp) return Debugs::LogError("FAIL : SetNextPosition : Tile above push up is push up!");
    }
    const ExtendedATR& tile = ExtendedATR::GetATRInfo(nextTile);
    if (tile.HasSurface()) {
        const float across = (nextPosition.x - static_cast<float>(nextX) * W) / W;
        // keeps the position inside this row
        const float inside = nextTile == HighLand ? 0.0001f : nextTile == LowLand ? -0.0001f : 0;
        nextPosition.y = (static_cast<float>(nextY) + tile.SurfaceDepth(across)) * H + inside;
    } else if ((nextTile == RightWall && movingSpeed > 0) || (nextTile == LeftWall && movingSpeed < 0)) {
        KeepOutOfWall(nextTile, nextX);
    } else if (nextTile == Ceiling && fallingSpeed < 0) {
        KeepBelowCeiling();
    }
}

void ACharacterMovement::TrimNextPosition() {
    const Vector2 wanted = nextPosition;
    nextPosition.x = wanted.x < mapBound.xMin + 0.01f ? mapBound.xMin + 0.01f : std::min(wanted.x, mapBound.xMax);
    if (wanted.y >= mapBound.yMax) MapBottom();
    if (wanted.y < mapBound.yMin || wanted.y >= mapBound.yMax) nextPosition.y = mapBound.yMin;
    if (nextPosition != wanted) OnMovementBlocked();
}

void ACharacterMovement::MapBottom() {
    OnLandMapBottom();
    nextPosition.y = mapBound.yMax;
}

void ACharacterMovement::ApplyNextPosition(bool final) {
    if (final && std::exchange(forcedSetToPosition, false)) return;
    CharacterStateContainer& state = *CharacterState;
    state.playerPosition = nextPosition;
    state.nextX = nextX;
    state.nextY = nextY;
    state.nextTile = nextTile;
    const Vector3 inScene{nextPosition.x, -nextPosition.y, zPosition};
    // only if it has changed, as moving invalidates the matrices of all bones
    if (Object().Position() != inScene) Object().SetPosition(inScene);
}

// Falling and jumping.

void ACharacterMovement::AccelerateFall() {
    fallingSpeed = std::min(movementValues.maxFallSpeed, fallingSpeed + gravity * Clock::DeltaTime());
}

Vector2 ACharacterMovement::SimulateJumpFallStartPostion(Vector2 position, HORIZONTALINPUT input) const {
    constexpr float step = 0.02f;
    const float dx = std::clamp(static_cast<float>(input) * movementValues.jumpForwardSpeed * step, -W, W);
    float speed = -JumpPower();
    for (int i = 0; i < 1000 && speed < 0; i++) {
        speed = std::min(movementValues.maxFallSpeed, speed + gravity * step);
        const float dy = std::clamp(speed * step, -H, H);
        position.x = std::min(std::max(position.x + dx, mapBound.xMin), mapBound.xMax);
        position.y = std::min(std::max(position.y + dy, mapBound.yMin), mapBound.yMax);
    }
    return position;
}

// Attacks and death.

void ACharacterMovement::AttackForceSetDir(HORIZONTALINPUT input) {
    const int direction = static_cast<int>(input);
    if (CharacterState->movementState == MovementStates::Climb) return;
    if (direction == 0 || direction == CharacterState->facingDirection) return;
    CharacterState->facingDirection = direction;
    OnChangeFacingDirection();
    OnSetRotation();
}

void ACharacterMovement::AttackStart(const std::shared_ptr<PlayerAttackData>& attackData) {
    const SkillData& skill = *attackData->attackGroup->skillData;
    SpecialState(MovementOverrideType::Constant, static_cast<float>(skill.move_duration),
                 static_cast<float>(skill.movespeed_x), static_cast<float>(skill.movespeed_y),
                 static_cast<float>(skill.start_delay), CharacterState->facingDirection);
}

void ACharacterMovement::DeathState() {
    if (CharacterState->movementState == MovementStates::Climb) ChangeState(MovementStates::Air, TILEATR::None);
}
