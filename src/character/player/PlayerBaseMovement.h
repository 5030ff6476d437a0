#pragma once
#include "character/player/ACharacterMovement.h"

/// The movement of players' characters.
class PlayerBaseMovement : public ACharacterMovement {};
