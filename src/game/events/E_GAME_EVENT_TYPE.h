#pragma once
#include "ground/core/NamedEnum.h"

/// The kinds of events. The names are also used for the folders of their pictures.
NAMED_ENUM(E_GAME_EVENT_TYPE, int,
    Default = 0, // no event; used for the title's picture
    Basic = 1,
    LimitGood = 2,
    Make = 3,
    Goal = 4,
    BoxGacha = 5,
    CafeLink = 6,
    AccumulatedCharge = 8,
    Payback = 9,
    CashShopPetDrop = 10,
    CashShopItemDrop = 11,
    CashShopCostumeDrop = 12,
    BlueDiaPayback = 13,
    DailyReward = 14,
    AllocationLoginBonus = 16,
)
