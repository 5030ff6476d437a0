#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

/// The current map, and the way from one to the next.
class GameSettingsManager : public SingletonGameObject<GameSettingsManager> {
public:
    Signal<> OnStartMapChange;
    bool loaded = true; // false while a map is being built
    bool IsDuringMapProcess = false;
    bool IsTimeLimitField = false;
    /// Tears the field down, with the own character if asked for.
    void DeleteGameWorld(bool removeCharObj) { PENDING("tearing the field down", static_cast<void>(removeCharObj)); }
};
