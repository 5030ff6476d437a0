#pragma once
#include "ground/core/Occasion.h"

/// What the playing character has done and somebody counts: the achievements, the guide, the goals of events.
namespace CountedDeeds {

inline constinit Occasion<int /*itemId*/> OnNewItem;
inline constinit Occasion<> OnNewPet;
inline constinit Occasion<int /*amount*/> OnGoldGain;
inline constinit Occasion<> OnPotionUse;
inline constinit Occasion<int /*count*/> OnNameChange; // of all that the account has made, with this one
inline constinit Occasion<> OnGuidedNameChange;        // one that the guide asked for

} // namespace CountedDeeds
