#pragma once
#include "game/character/combat/attacks/ACharacterAttack.h"

/// The attacks of a character in the field.
class PlayerBaseAttack : public ACharacterAttack {
public:
    /// Takes over the cool times that the server sent with the character.
    void InitCoolTime();
    void SetData() { InitCoolTime(); }
};

/// The own character's, which follow the buttons.
class PlayerAttack : public PlayerBaseAttack {};

/// Another player's, which are only shown.
class MultiPlayerAttack : public PlayerBaseAttack {
protected:
    void OnUpdate() override;
};
