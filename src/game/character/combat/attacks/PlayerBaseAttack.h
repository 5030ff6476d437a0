#pragma once
#include "game/character/combat/attacks/ACharacterAttack.h"

/// The attacks of a character in the field.
class PlayerBaseAttack : public ACharacterAttack {
public:
    /// Applies the cooldowns that the server sent with the character.
    void InitCoolTime();
    void SetData() { InitCoolTime(); }
};

/// The hero's attacks, controlled by the buttons.
class PlayerAttack : public PlayerBaseAttack {};

/// Another player's attacks, which are only shown.
class MultiPlayerAttack : public PlayerBaseAttack {
protected:
    void OnUpdate() override;
};
