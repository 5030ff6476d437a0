/*
 * Builds the rows of the default animations. The clip constant serves as both key and animation
 * name, and the layer as both value and field.
 */
#include "ground/data/tables/sets/AnimationDefaultGroup.h"

#include "ground/data/tables/constants/CommonAnimation.h"

namespace Clip = Constants::CommonAnimation;

#define ROW(name, clip, layer, wrap) \
    {{Clip::clip, AnimationLayers::layer}, Clip::clip, AnimationLayers::layer, WrapMode::wrap},
DEFINE_ENUM_WITH(AnimationDefaultGroup, DEFAULT_ANIMATIONS, ROW)
#undef ROW
