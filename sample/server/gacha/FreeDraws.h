#pragma once
#include "sample/server/User.h"

/// An account's free draws, by the goods type of their products. A new account has all of them at once.
struct FreeDraws {
    struct Draw {
        long long readyAt = 0;
        long long day = 0; // of the count
        int drawn = 0;     // on that day
    };
    std::map<uint8_t, Draw> draws;

    static int64_t UntilReady(User& user, uint8_t goodsType); // in milliseconds; 0 or less: it is
    static uint8_t LeftToday(User& user, uint8_t goodsType);
    /// Refuses one that isn't ready with NOT_ENOUGHT_COUNT.
    static void Check(User& user, uint8_t goodsType);
    static void Use(User& user, uint8_t goodsType);
};
