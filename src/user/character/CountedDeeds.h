#pragma once
#include "ground/core/Occasion.h"

/// What the playing character has done and somebody counts: the achievements, the guide, the goals of events.
namespace CountedDeeds {

inline constinit Occasion<int /*itemId*/> NewItem;
inline constinit Occasion<> NewPet;
inline constinit Occasion<int /*amount*/> GoldGain;
inline constinit Occasion<> PotionUse;
inline constinit Occasion<int /*count*/> NameChange; // of all that the account has made, with this one
inline constinit Occasion<> GuidedNameChange;        // one that the guide asked for

} // namespace CountedDeeds
