#pragma once
#include "sample/server/User.h"

/// An account's free gacha draws, by the goods type of their products. New accounts can use them all at once.
struct FreeDraws {
    struct Draw {
        long long readyAt = 0;
        long long day = 0; // the day to which `drawn` applies
        int drawn = 0;     // the number of free draws on that day
    };
    std::map<uint8_t, Draw> draws;

    static int64_t UntilReady(User& user, uint8_t goodsType); // in milliseconds; 0: ready
    static uint8_t LeftToday(User& user, uint8_t goodsType);
    /// Refuses with NOT_ENOUGHT_COUNT if the draw isn't ready.
    static void Check(User& user, uint8_t goodsType);
    static void Use(User& user, uint8_t goodsType);
};
