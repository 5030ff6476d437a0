#pragma once
#include "game/character/player/movement/ACharacterMovement.h"

/// Moves a pet where its AI steers it: standing, walking and jumping. Pets never climb.
class PetMovement : public ACharacterMovement {
public:
    using ACharacterMovement::Init;
    void Init(Vector3 position) override;
    /// Copies the position and movement of another character.
    void ForceState(const ACharacterMovement& source);
    bool TurnBack(int direction) override; // true next to a wall, a drop or the map's edge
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
