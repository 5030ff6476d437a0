/*
 * Registers SocialMotionSlot with the engine's component system through COMPONENT.
 */
#include "social/SocialMotionSlot.h"

COMPONENT(SocialMotionSlot);
