#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// Darkens the screen while the character plays on its own.
class PowerSavingManager : public SingletonGameObject<PowerSavingManager> {
public:
    void DoAutoStartCheck() { PENDING("power saving"); }
};
