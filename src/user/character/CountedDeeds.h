#pragma once
#include "ground/core/GlobalEvent.h"

/// Actions of the hero that are counted by achievements, the guide or events.
namespace CountedDeeds {

inline constinit GlobalEvent<int /*itemId*/> OnNewItem;
inline constinit GlobalEvent<> OnNewPet;
inline constinit GlobalEvent<int /*amount*/> OnGoldGain;
inline constinit GlobalEvent<> OnPotionUse;
inline constinit GlobalEvent<int /*count*/> OnNameChange; // how many name changes the account has made
inline constinit GlobalEvent<> OnGuidedNameChange;        // the player has changed the name, as the guide had asked

} // namespace CountedDeeds
