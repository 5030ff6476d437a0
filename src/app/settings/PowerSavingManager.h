#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

/// Darkens the screen while the character plays on its own.
class PowerSavingManager : public SingletonGameObject<PowerSavingManager> {
public:
    void DoAutoStartCheck() { PENDING("power saving"); }
    /// While anybody holds a lock the phone stays as it is.
    void Lock() { PENDING("power saving"); }
    void Unlock() { PENDING("power saving"); }
};
