#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

/// The hit points and the battle mode of a player's character.
class PlayerHealth : public Component {
public:
    Signal<> OnHit, OnRevival, OnEnterBattle, OnExitBattle;
    void SetHP(int value) { PENDING("health"); }
    void SetMP(int value) { PENDING("health"); }
    void Rebirth(int hp) { PENDING("health"); }
    void StartPlayDeath(int hitDirection = 0) { PENDING("health"); }
    void ResetStatus(int resetHP, int resetEnergy, int resetFV) { PENDING("health"); }
};
