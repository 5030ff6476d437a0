#pragma once
#include "engine/SceneObject.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/character/player/IUpdate.h"
#include "game/character/player/movement/OverrideValues.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/net/wire/MovementPacket.h"

class PlayerCharacterInit;
struct PlayerAttackData;

/// Speeds, in world units per second.
struct MovementValues {
    float baseForwardSpeed = 3, jumpForwardSpeed = 3;
    float maxFallSpeed = 6;
    float baseHeight = 6; // upward speed at the start of a jump
    float verticalClimbSpeed = 3, horizontalClimbSpeed = 2;
    void NameFields(Fields& f);
};

struct MapBoundary {
    float xMin = 0, xMax = 0, yMin = 0, yMax = 0;
};

/// Movement over the tile grid, shared by players, pets and monsters; each kind adds its own state machine. Positions
/// are in world units, with y pointing down. Directions are -1, 0 or 1 (1 is right or up).
class ACharacterMovement : public Component, public IFixedUpdate, public IUpdate {
public:
    std::shared_ptr<CharacterStateContainer> CharacterState;
    MovementValues movementValues;
    OverrideValues overrideValues;
    bool canControl = true;     // if false, input is ignored
    bool isMapLoadInit = false; // true if the character has been placed on a map

    // Events. OnEnter… and OnExit… are also raised if the state stays the same; OnChangeState isn't.

    Signal<> OnEnterIdle, OnEnterMove, OnEnterAirborne, OnExitIdle, OnExitMove, OnExitAirborne, OnExitClimb;
    Signal<MovementStates> OnChangeState;
    Signal<> OnFirstJump, OnSecondJump, OnFallDown;
    Signal<> OnChangeFacingDirection, OnChangeMovingDirection, OnChangeVClimbingDirection, OnChangeHClimbingDirection;
    Signal<> OnClimbIdle, OnClimbVert, OnClimbHori; // the character pauses on a rope or ladder, or climbs on
    Signal<> OnHorizontalClimbMove, OnHorizontalClimbIdle;
    Signal<> OnVerticalClimbMoveUp, OnVerticalClimbMoveDown, OnVerticalClimbIdle;
    Signal<> OnMovementBlocked; // a wall, a ceiling or the map's edge has stopped the character
    Signal<> OnLandMapBottom;   // the character fell out of the map, and reappears at the top
    Signal<> OnSetToPositionCalled;
    Signal<> OnUpdated; // raised after each step

    // Input, read by the next fixed step. A key that is pressed and released before that step still counts as pressed.

    HORIZONTALINPUT rawHInput = HORIZONTALINPUT::NONE;
    VERTICALINPUT rawVInput = VERTICALINPUT::NONE;
    bool rawJumpInput = false;
    virtual void HoriKeyInput(HORIZONTALINPUT input, bool isUserInput = true) { Give(rawHInput, pressed.h, input); }
    virtual void VertKeyInput(VERTICALINPUT input, bool isUserInput = true) { Give(rawVInput, pressed.v, input); }
    virtual void JumpKeyInput(bool input, bool isUserInput = true) { Give(rawJumpInput, pressed.jump, input); }
    virtual void SetInput(HORIZONTALINPUT horizontal, VERTICALINPUT vertical, bool jump, bool isUserInput = true);

    // The input that the last step used.
    HORIZONTALINPUT HorizontalInput() const { return horizontalInput; }
    VERTICALINPUT VerticalInput() const { return verticalInput; }
    bool JumpInput() const { return jumpInput; }
    bool IsValidState() const; // whether the character can be controlled
    bool IsMovementActive() const { return !hKeyBlock.on && !vKeyBlock.on && !jumpKeyBlock.on && IsValidState(); }
    bool DirectJumpInput() const { return IsValidState() && (rawJumpInput || pressed.jump) && !jumpKeyBlock.on; }

    // Position and movement.

    Vector2 PlayerPosition() const { return CharacterState->playerPosition; }
    virtual int CurrentX() const { return CharacterState->currentX; }
    virtual int CurrentY() const { return CharacterState->currentY; }
    TILEATR CurrentTile() const { return CharacterState->currentTile; }
    int NextX() const { return nextX; }
    int NextY() const { return nextY; }
    TILEATR NextTile() const { return nextTile; }
    bool IsOnLand() const;
    virtual bool isVisible() const { return Object().ActiveSelf(); }

    float CurrentMovingSpeed() const { return movingSpeed; }
    float CurrentFallingSpeed() const { return fallingSpeed; } // negative while rising
    void SetCurrentFallingSpeed(float speed) { fallingSpeed = speed; }
    int CurrentMovingDirection() const { return CharacterState->movingDirection; }
    int CurrentFacingDirection() const { return CharacterState->facingDirection; }
    // doesn't turn the model
    void SetCurrentFacingDirection(int direction) { CharacterState->facingDirection = direction; }
    int CurrentClimbingVDirection() const { return CharacterState->climbingVDirection; }
    void SetCurrentClimbingVDirection(int direction) { CharacterState->climbingVDirection = direction; }
    int CurrentClimbingHDirection() const { return climbingHDirection; }
    bool FirstJump() const { return firstJump; }
    bool SecondJump() const { return secondJump; }
    bool IsJumping() const { return jumping; }
    bool IsFalling() const { return CharacterState->isFalling; }
    bool isClimbIdle() const { return CharacterState->isClimbIdle; }
    void SetIsClimbIdle(bool idle) { CharacterState->isClimbIdle = idle; }

    float GetExtraMoveSpeed(float baseSpeed) const { return baseSpeed * CharacterState->extraSpeed; }
    float GetTotalMoveSpeed(float baseSpeed) const { return GetExtraMoveSpeed(baseSpeed) + baseSpeed; }
    virtual float GetMaxHorizontalSpeed() const { return GetTotalMoveSpeed(movementValues.baseForwardSpeed); }
    float MaxForwardSpeed() const { return GetMaxHorizontalSpeed(); }
    float JumpPower() const { return movementValues.baseHeight; }
    /// Where a jump from `position` would reach its highest point.
    Vector2 SimulateJumpFallStartPostion(Vector2 position, HORIZONTALINPUT input) const;

    // Initialisation and placement.

    virtual void Init(const Ref<PlayerCharacterInit>& playerInit); // only for players; others use SetStateContainer
    void SetStateContainer(std::shared_ptr<CharacterStateContainer> state) { CharacterState = std::move(state); }
    /// Places the character on the loaded map, at a scene position. If that is outside the map, uses (10, -6) instead.
    virtual void Init(Vector3 position);
    virtual void StartMoving(Vector3 position);   // like Init, but keeps the current model
    virtual void SetToPosition(float x, float y); // ignores the signs of x and y
    void CalculateCurrentTile();

    // The state machine.

    virtual void ChangeState(MovementStates nextState, TILEATR nextTile) = 0;
    virtual void AutoSetState() = 0; // selects the state that fits the current tile
    /// Starts the movement of a skill (OverrideValues::InvokeOverride).
    virtual void SpecialState(MovementOverrideType type, float duration, float speedx, float speedy, float delay,
                              int direction) = 0;
    virtual void EndBattleMotion() = 0;
    virtual void DeathState();
    virtual void SetKnockBack(bool on) { CharacterState->isKnockback = on; }
    virtual bool TurnBack(int desiredDir) { return false; }
    void AttackReady() { AttackForceSetDir(rawHInput); }
    void AttackForceSetDir(HORIZONTALINPUT input);
    void AttackStart(const std::shared_ptr<PlayerAttackData>& attackData);

    // Turning the model (ACharacterMovementTurning.cpp). The direction -z points to the viewer.

    void SetRotation() { OnSetRotation(); } // turns the model as its state requires
    void SetRotation(float x, float y, float z, bool smooth);
    void ShowMotionByDirection(int nDirection);
    void ShowMotionByAngle(int nDirection, int nAngle);
    void StartMotionByAngle(int nDirection, int nAngle, float fTime);

    void OnFixedUpdate() override;
    void OnUpdate() override { RotationProcess(); }
    bool CanUpdate() const override { return true; }
    void NameFields(Fields& f) override;
    void OnWake() override;

protected:
    static constexpr float W = MapGrid::tileWidth, H = MapGrid::tileHeight;

    /// Ignores a key that was held during a change of state, until it is released.
    struct KeyBlock {
        bool on = false;
        int counter = 0;
        void Step(bool held, int tolerance);
    };

    virtual void ProcessInput() { FilterInput(); }
    virtual void UpdateFunction() = 0;
    virtual void CalculateNextPosition() = 0;
    virtual void CalculateSpeed() = 0;
    virtual void NoneTile() = 0; // called if there is no ground at the next position
    virtual void MapBottom();
    virtual void OnSetRotation();
    virtual void RotationProcess();

    void FilterInput(); // turns the raw inputs into the effective ones
    TILEATR TileAt(int column, int row) const { return TILEATR{mapATRData(column, row)}; } // None outside the map
    static int ColumnOf(float x);
    static int RowOf(float y);
    void CalculateNextTile();
    void SetNextPosition();  // puts the next position on the surface of its tile
    void TrimNextPosition(); // keeps the next position inside the map
    // moves the next position out of a wall; returns false if the tile isn't a wall
    bool KeepOutOfWall(TILEATR tile, int column);
    void KeepBelowCeiling(); // keeps the next position below the ceiling of the next row
    void ApplyNextPosition(bool final);
    void AccelerateFall();
    Vector3 ModelForward() const;

    Ref<PlayerCharacterInit> playerInit;
    Ref<SceneObject> model;
    ATRGrid mapATRData;
    int mapWidth = 0, mapHeight = 0;
    MapBoundary mapBound;

    Vector2 nextPosition; // where the current step will move the character
    int nextX = 0, nextY = 0;
    TILEATR nextTile = TILEATR::None;
    float zPosition = 0, movingSpeed = 0, fallingSpeed = 0;
    int climbingHDirection = 0;
    bool firstJump = false, secondJump = false, jumping = false;
    bool forcedSetToPosition = false; // if true, the current step must not move the character

    HORIZONTALINPUT horizontalInput = HORIZONTALINPUT::NONE;
    VERTICALINPUT verticalInput = VERTICALINPUT::NONE;
    bool jumpInput = false;
    KeyBlock hKeyBlock, vKeyBlock, jumpKeyBlock;
    int keyStateChangeTolerance = 3;

    float rotationTime = 1;
    double rotateEndTime = 0;

private:
    struct Keys {
        HORIZONTALINPUT h{};
        VERTICALINPUT v{};
        bool jump = false;
    };
    template <class T>
    static void Give(T& raw, T& press, T input) {
        raw = input;
        if (input != T{}) press = input;
    }
    void OnMapATRChanged();
    void SetModelForward(Vector3 forward);
    Routine TurnToAngle(int nDirection, int nAngle, float fTime);

    Keys pressed; // the keys that were pressed since the last step
    Vector3 forwardVector{0, 0, 1};
    bool m_bIsSocialRotating = false;
};
