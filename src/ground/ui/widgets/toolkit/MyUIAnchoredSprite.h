#pragma once
#include "engine/sprites/Kit2dSprite.h"

/// A sprite whose pivot moves among the nine anchor points at run time: SetAnchor, which every sprite has.
using MyUIAnchoredSprite = Kit2dSprite;
