#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

class UserCharacterData;

/// Duels in the field.
class PvPManager : public SingletonGameObject<PvPManager> {
public:
    Signal<> OnMyDuelReadyToStart, OnMyDuelStart, OnMyDuelEnd;
    bool EnableDuel() const { return PENDING("duels", false); } // the settings allow them
    bool isPlayingDuel(int cid) const { return PENDING("duels", false); }
    void ChallengeToDuel(const UserCharacterData& other) { PENDING("duels"); }
    bool isThisClientPlayingDuel() const { return PENDING("duels", false); }
};
