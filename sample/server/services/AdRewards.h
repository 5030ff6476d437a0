#pragma once
#include "ground/data/tables/events/AdvertisementData.h"
#include "sample/server/User.h"

/// Defines the reward for watching an ad, in the feature's own file. `value` is from the table AdvertisementData.
///     AD_REWARD(CHARGE_HOT_TIME) { reward.PutInt("1", ...); }
#define AD_REWARD(type)                                                            \
    static void Reward_##type(User& user, int value, GSObject& reward);            \
    static const AdReward reward_##type(AdRewardType::type, Reward_##type);        \
    static void Reward_##type(User& user, int value, GSObject& reward)

struct AdReward {
    using Function = void (*)(User&, int value, GSObject& reward);
    AdReward(AdRewardType type, Function function);
};
