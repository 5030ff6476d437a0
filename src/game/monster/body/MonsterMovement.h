#pragma once

#include "game/character/player/movement/ACharacterMovement.h"
#include "game/monster/body/PatternDataValues.h"
#include "ground/data/tables/monsters/MonsterData.h"

class MonsterAI;

/// Put this on models that must turn more or less towards the viewer than others.
class MonsterPrefabData : public Component {
public:
    float RotateAngle = 0;

    void NameFields(Fields& f) override { f("rotateAngle", RotateAngle); }
};

/// Moves a monster where its AI steers it, on foot or flying. Walking monsters stay in their area.
class MonsterMovement : public ACharacterMovement {
public:
    static constexpr float ANIM_MIN_SPEED = 0.001f, ANIM_MAX_SPEED = 1.5f;

    MonsterMoveType moveType = MonsterMoveType::GROUND;
    Rect MSpawnArea; // the spawn area and spawn position are in world units
    Vector3 MSpawnPos;
    float MBaseSpeed = 0, MChaseSpeed = 0;
    PatternDataValues nPatternDatas;

    void InitMonster(MonsterAI& monAI);

    /// Steers the monster. With moveSpeed 0 it only turns.
    void SetInput(HORIZONTALINPUT h, VERTICALINPUT v, float moveSpeed);
    using ACharacterMovement::SetInput;
    void LookAtTarget(int dir);
    /// Calculates the speed to reach `target` within `stateTime`, at most twice the monster's normal speed.
    void GetSyncSpeed(Vector2 target, float stateTime, float moveSpeed, float& syncMoveSpeed, float& syncAnimSpeed);

    void SetToPosition(float x, float y) override;
    void SetToPatternPosition();
    bool isOnLeftBoundary() const { return Object().Position().x <= MSpawnArea.x; }
    bool isOnRightBoundary() const { return Object().Position().x >= MSpawnArea.Right(); }
    bool TurnBack(int desiredDir) override; // called at walls and edges

    void ChangeState(MovementStates nextState, TILEATR nextTile) override;
    void SpecialState(MovementOverrideType type, float duration, float speedx, float speedy, float delay,
                      int direction) override;
    void AutoSetState() override {}
    void EndBattleMotion() override {}

private:
    bool Flies() const { return moveType == MonsterMoveType::FLY; }
    int Direction() const { return static_cast<int>(horizontalInput); }
    Vector3 CreateSpawnPos(MonsterAI& monAI) const;

    void ProcessInput() override;
    void UpdateFunction() override;
    void CalculateSpeed() override;
    void CalculateNextPosition() override;
    void TrimNextPositionByPatrolBoundaries();
    void NoneTile() override;
    void IdleProcess();
    void MoveProcess();
    void AirborneProcess();
    void AirborneProcess_FLY();
    void TransitToIdle();
    void TransitToMove();
    void TransitToAirborne();
    void Stay();
    void Face(int direction);
    void GoAhead();

    void OnSetRotation() override {} // does nothing: RotationProcess turns the monster, following its actual movement
    void RotationProcess() override;

    float towardsViewer = 0; // z component of the model's forward direction
    float prevX = 0;
    Vector3 prevForward;
    int prevDir = 0;
};
