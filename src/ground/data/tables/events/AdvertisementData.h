#pragma once
#include "ground/data/db/Record.h"

enum class AdRewardType : int {
    NONE = 0, EXPAND_ITEM_INVEN = 1, EXPAND_PET_INVEN = 2, CHARGE_HOT_TIME = 3, FREE_GACHA = 4, FREE_PACKAGE = 5,
};

/// The reward for watching an ad, and how often it can be watched.
struct AdvertisementData {
    int type;  // an AdRewardType
    int value; // how much sooner a bag grows, in minutes; or the hot time, in milliseconds
    int interval_type, interval_min;
    int daily_quota; // 0: no limit
    COLUMNS(type, value, interval_type, interval_min, daily_quota)
};
