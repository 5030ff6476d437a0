#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

/// Duels in the field.
class PvPManager : public SingletonGameObject<PvPManager> {
public:
    Signal<> OnMyDuelReadyToStart, OnMyDuelStart, OnMyDuelEnd;
    bool isThisClientPlayingDuel() const { return PENDING("duels", false); }
};
