#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

class OrvaneUIControl;

/// What the account has earned while it was away.
class RestRewardDataManager : public SingletonGameObject<RestRewardDataManager> {
public:
    int16_t Rest_Point = 0, Rest_Day_Limit = 0;
    Ref<OrvaneUIControl> AutoOpenRestUI(bool force) { return PENDING("rest rewards", nullptr); }
};
