#pragma once
#include "combat/CheckHitData.h"
#include "engine/Pending.h"

/// Counts how often each attack has hit one character.
class HitCounter {
public:
    bool CanHit(const CheckHitData& check) const { return PENDING("counting hits", true); }
    void HitCounting(const CheckHitData& check) { PENDING("counting hits"); }
};
