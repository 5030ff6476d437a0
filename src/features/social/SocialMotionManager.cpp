#include "features/social/SocialMotionManager.h"

COMPONENT(SocialMotionManager);
