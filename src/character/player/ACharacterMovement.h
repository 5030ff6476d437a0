/*
 * Declares what a character's movement offers to others: signals that listeners subscribe to for
 * each kind of move, and calls to place and turn the character.
 */
#pragma once
#include "character/player/CharacterStateContainer.h"
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

/// Moves a character over the tile grid.
class ACharacterMovement : public Component {
public:
    Signal<> OnEnterIdle, OnEnterMove, OnFirstJump, OnSecondJump, OnFallDown;
    Signal<> OnHorizontalClimbMove, OnHorizontalClimbIdle;
    Signal<> OnVerticalClimbMoveUp, OnVerticalClimbMoveDown, OnVerticalClimbIdle;
    // Carries a MovementStates value, so one listener can handle all the states instead of
    // subscribing to the separate signals above.
    Signal<MovementStates> OnChangeState;

    void SetRotation() { PENDING("turning models"); }
    void ShowMotionByDirection(int nDirection) { PENDING("turning models"); }
    void ShowMotionByAngle(int nDirection, int nAngle) { PENDING("turning models"); }
    void StartMotionByAngle(int nDirection, int nAngle, float fTime) { PENDING("turning models"); }
    void Init(Vector3 position) { PENDING("moving characters"); }
};
