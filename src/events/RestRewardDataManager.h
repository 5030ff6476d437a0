#pragma once
#include "core/Singleton.h"

/// What the account has earned while it was away.
class RestRewardDataManager : public SingletonGameObject<RestRewardDataManager> {
public:
    int16_t Rest_Point = 0, Rest_Day_Limit = 0;
};
