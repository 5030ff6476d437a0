#pragma once
#include "engine/Vector.h"

// What heroes have to know of gathering, which stands above them.

bool IsHeroGathering();                           // game/gathering: the own one
bool IsGathering(int cid);                        // game/gathering: anybody who is in the field
bool IsAtGatheringPoint(Rect body, bool fishing); // game/gathering: or at the water, to fish
