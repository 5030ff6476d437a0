#include "features/social/SocialMotionSlot.h"

COMPONENT(SocialMotionSlot);
