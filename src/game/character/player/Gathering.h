#pragma once
#include "engine/Vector.h"
#include "ground/core/FromGame.h"

// What heroes have to know of gathering, which stands above them.

inline constinit FromGame<bool()> IsHeroGathering;                           // the own one
inline constinit FromGame<bool(int cid)> IsGathering;                        // anybody who is in the field
inline constinit FromGame<bool(Rect body, bool fishing)> IsAtGatheringPoint; // fishing: at the water
