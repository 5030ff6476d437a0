#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

/// The hit points and the battle mode of a player's character.
class PlayerHealth : public Component {
public:
    Signal<> OnHit, OnRevival, OnEnterBattle, OnExitBattle;
};
