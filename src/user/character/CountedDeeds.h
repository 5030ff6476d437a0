#pragma once
#include "ground/core/Occasion.h"

/// Actions of the hero that are counted by achievements, the guide or events.
namespace CountedDeeds {

inline constinit Occasion<int /*itemId*/> OnNewItem;
inline constinit Occasion<> OnNewPet;
inline constinit Occasion<int /*amount*/> OnGoldGain;
inline constinit Occasion<> OnPotionUse;
inline constinit Occasion<int /*count*/> OnNameChange; // how many name changes the account has made
inline constinit Occasion<> OnGuidedNameChange;        // the guide had asked for it

} // namespace CountedDeeds
