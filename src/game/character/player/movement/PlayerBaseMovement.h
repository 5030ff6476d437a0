#pragma once
#include "game/character/player/movement/ACharacterMovement.h"

/// How players' characters stand, run, jump, fall and climb. The own one is steered by input, others by the inputs that
/// their packets tell.
class PlayerBaseMovement : public ACharacterMovement {
public:
    MovementStates nowMovementState() const { return CharacterState->movementState; }
    /// The tile counts only for a climb: it says what is climbed.
    void ChangeState(MovementStates nextState, TILEATR tile = TILEATR::None) override;
    void AutoSetState() override;
    /// A move that runs is not replaced.
    void SpecialState(MovementOverrideType type, float duration, float speedx, float speedy, float delay,
                      int direction) override;
    void EndBattleMotion() override {}
    /// The step that runs, or the next one, leaves it there.
    void ForcedSetToPosition(float x, float y);
    void ResetJump();

    void NameFields(Fields& f) override;

protected:
    void UpdateFunction() override;
    void CalculateSpeed() override;
    void CalculateNextPosition() override;
    virtual void BlockProcess();
    void NoneTile() override;
    void OnSetRotation() override;

    void IdleProcess();
    void MoveProcess();
    void AirborneProcess();
    void ClimbProcess(TILEATR tile);

private:
    static constexpr float startOfFall = 0.099999994f; // the speed at which a fall begins

    int Sideways() const { return static_cast<int>(horizontalInput); }
    int Upwards() const { return static_cast<int>(verticalInput); }
    void Face(int direction);
    void StandOrRun() { ChangeState(Sideways() ? MovementStates::Move : MovementStates::Idle); }
    bool JumpInAir();
    void TransitToIdle();
    void TransitToMove();
    void TransitToAirborne();

    // Climbing (PlayerClimbing.cpp).
    bool TryToClimb();
    void TransitToClimb(TILEATR tile);
    void LetGo();
    void ClimbBy(int direction);
    void FollowVerticalInput();
    void FollowHorizontalInput();
    void ReachGround(TILEATR tile);

    bool isBlocked = false;                  // by a wall, as the run began
    bool isSkillProcess = false;             // a skill moves it in this step
    int ladderYield = 0, ladderMaxYield = 3; // steps that a climber stays one on the ground
    int randYield = 0, randMaxYield = 3;     // steps that a runner looks for a rope before it stops
};

/// That of the own character.
class PlayerMovement : public PlayerBaseMovement {};
