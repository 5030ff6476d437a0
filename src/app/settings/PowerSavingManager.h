#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

/// Darkens the screen while the character plays on its own.
class PowerSavingManager : public SingletonGameObject<PowerSavingManager> {
public:
    void DoAutoStartCheck() { PENDING("power saving"); }
};
