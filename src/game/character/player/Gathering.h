#pragma once
#include "engine/Vector.h"

// What heroes have to know of gathering, which stands above them.

bool IsHeroGathering();                           // the own one
bool IsGathering(int cid);                        // anybody who is in the field
bool IsAtGatheringPoint(Rect body, bool fishing); // fishing: at the water
