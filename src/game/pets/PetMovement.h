#pragma once
#include "game/character/player/movement/ACharacterMovement.h"

/// A pet stands, walks and jumps where its AI steers it. It never climbs.
class PetMovement : public ACharacterMovement {
public:
    using ACharacterMovement::Init;
    void Init(Vector3 position) override;
    /// Takes over where another one is, and how it moves.
    void ForceState(const ACharacterMovement& source);
    bool TurnBack(int direction) override; // a wall, a drop or the map's edge is next to it
    void ResetJump();

    void ChangeState(MovementStates nextState, TILEATR nextTile) override;
    void AutoSetState() override;
    void SpecialState(MovementOverrideType, float, float, float, float, int) override {}
    void EndBattleMotion() override {}

private:
    int Sideways() const { return static_cast<int>(horizontalInput); }
    void UpdateFunction() override;
    void CalculateSpeed() override;
    void CalculateNextPosition() override;
    void NoneTile() override;
    void IdleProcess();
    void MoveProcess();
    void AirborneProcess();
    void TransitToIdle();
    void TransitToMove();
    void TransitToAirborne();
    void Run();
    void Jump();
};
