#pragma once
#include "sample/server/User.h"
#include "sample/server/dungeon/DailyEntries.h"

/// A character's entries into the experience dungeon and the gold (elly) dungeon.
struct ResourceDungeons {
    enum Kind : uint8_t { Exp = 1, Elly = 2 };
    DailyEntries exp, elly;
    DailyEntries& operator[](Kind kind) { return kind == Exp ? exp : elly; }

    static ResourceDungeons& Of(User& user);
    int16_t Digits() const; // one digit each: refills bought for gold and exp, entries left for gold and exp
};
