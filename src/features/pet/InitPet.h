#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class ACharacterMovement;

/// The root of a pet in the field.
class InitPet : public Component {
public:
    Ref<ACharacterMovement> petMovement;
    Signal<> OnPlayerAttackStart;
};
