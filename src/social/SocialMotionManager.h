#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The greetings and dances that the player can show.
class SocialMotionManager : public SingletonGameObject<SocialMotionManager> {
public:
    void SetBasicSocialMotionState() { PENDING("social motions"); }
};
