#pragma once
#include "engine/Signal.h"

/// Events of the hero in the field.
///     InField().OnPlayerExit.Add(this, &DuelInfo::End);
struct FieldEvents {
    Signal<> OnCurrCharDataLoaded;                     // a join has loaded all data of the hero
    Signal<> OnPlayerExit;                             // the hero leaves the map
    Signal<int> OnOtherPlayerEnter, OnOtherPlayerExit; // with the cid
    Signal<> OnDungeonStart, OnDungeonClear;           // party dungeon: play starts, and the result has arrived
    Signal<> OnPlayerItemAchieve, OnPlayerPetAchieve;  // dropped by a monster
    Signal<> OnTownHeal;
    Signal<> OnResetHotTime;
};
FieldEvents& InField(); // those of the MultiGameManager
