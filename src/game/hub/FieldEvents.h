#pragma once
#include "engine/Signal.h"

/// Events of the hero in the field.
///     InField().OnPlayerExit.Add(this, &DuelInfo::End);
struct FieldEvents {
    Signal<> OnCurrCharDataLoaded;                     // a join has loaded all data of the hero
    Signal<> OnPlayerExit;                             // the hero leaves the map
    Signal<int> OnOtherPlayerEnter, OnOtherPlayerExit; // these pass the other player's cid
    Signal<> OnDungeonStart, OnDungeonClear;           // in a party dungeon: play starts, and the result has arrived
    Signal<> OnPlayerItemAchieve, OnPlayerPetAchieve;  // the hero has received an item or pet from a killed monster
    Signal<> OnTownHeal;
    Signal<> OnResetHotTime;
};
FieldEvents& InField(); // the events of the MultiGameManager
