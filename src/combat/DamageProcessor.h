#pragma once
#include "combat/CheckHitData.h"
#include "engine/Pending.h"

/// Hands checked hits to what deals their damage.
class DamageProcessor {
public:
    DamageProcessor(bool enableMonster, bool enablePvP, bool localDamage) {}
    void Execute(const CheckHitData&) { PENDING("damage of hits"); }
    void SetFreePVP(bool on) { PENDING("damage of hits"); }
};
