#pragma once
#include "engine/Pending.h"

/// The playing character as the server told it.
struct UserCharacterData {
    int CID() const { return PENDING("character data", 0); }
    int Gold() const { return PENDING("character data", 0); }
    void SetGold(int gold) { PENDING("character data"); }
};
