/*
 * Registers SocialMotionManager with the engine's component system through COMPONENT.
 */
#include "social/SocialMotionManager.h"

COMPONENT(SocialMotionManager);
