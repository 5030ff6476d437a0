#pragma once
#include "game/character/player/movement/ACharacterMovement.h"

/// How players' characters stand, run, jump, fall and climb. The hero is controlled by the player's input, other
/// characters by the inputs in their packets.
class PlayerBaseMovement : public ACharacterMovement {
public:
    MovementStates nowMovementState() const { return CharacterState->movementState; }
    /// `tile` is only used for Climb: the tile on which the character climbs.
    void ChangeState(MovementStates nextState, TILEATR tile = TILEATR::None) override;
    void AutoSetState() override;
    /// Does nothing if a skill is already moving the character.
    void SpecialState(MovementOverrideType type, float duration, float speedx, float speedy, float delay,
                      int direction) override;
    void EndBattleMotion() override {}
    /// Also makes sure that the current step, or the next one, doesn't move the character away again.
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
    static constexpr float startOfFall = 0.099999994f; // the initial speed of a fall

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

    bool isBlocked = false;      // whether a wall stopped the character when it started to run
    bool isSkillProcess = false; // whether a skill moves the character in this step
    // for how many steps a character that reaches the ground still holds the rope
    int ladderYield = 0, ladderMaxYield = 3;
    int randYield = 0, randMaxYield = 3; // for how many steps a running character looks for a rope before it stops
};

/// The hero's movement.
class PlayerMovement : public PlayerBaseMovement {};
