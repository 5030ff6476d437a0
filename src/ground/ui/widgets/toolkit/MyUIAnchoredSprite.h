#pragma once
#include "engine/sprites/Kit2dSprite.h"

/// A sprite whose pivot can be set to one of the nine anchor points at run time. All sprites can do that with
/// SetAnchor.
using MyUIAnchoredSprite = Kit2dSprite;
