#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// Holds damage back until the blow that deals it is seen.
class GlobalDamageManager : public SingletonGameObject<GlobalDamageManager> {
public:
    void PlayAllEnemyAttackDamage() { PENDING("damage of hits"); }
};
