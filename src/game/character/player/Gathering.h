#pragma once
#include "engine/Vector.h"

// What characters need to know about gathering. Implemented in the higher layer game/gathering.

bool IsHeroGathering();                           // for the hero
bool IsGathering(int cid);                        // for any character in the field
bool IsAtGatheringPoint(Rect body, bool fishing); // with `fishing`, whether the body is at the fishing place
