#pragma once
#include "engine/Signal.h"

/// What happens to the hero in the server's field, for whoever follows it.
///     InField().OnPlayerExit.Add(this, &DuelInfo::End);
struct FieldEvents {
    Signal<> OnCurrCharDataLoaded;                     // a join has told of him whole
    Signal<> OnPlayerExit;                             // he leaves his map
    Signal<int> OnOtherPlayerEnter, OnOtherPlayerExit; // with the cid
    Signal<> OnDungeonStart, OnDungeonClear;           // a party's: play starts, and the result is there
    Signal<> OnPlayerItemAchieve, OnPlayerPetAchieve;  // from a monster
    Signal<> OnTownHeal;
    Signal<> OnResetHotTime;
};
FieldEvents& InField(); // the hub's
