#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/FromAbove.h"

class IOrvaneGoods;

/// What is held after a gain. It never passes the largest number, nor 0.
int Sum(int held, int gain);

/// Where a reply keeps what it gives. A key that is left out is not looked for.
struct GainKeys {
    const char* goods = nullptr; // an array of goods records
    const char* gold = nullptr;  // an increase
    const char* exp = nullptr;   // the same; "lv2" tells of the levels that it brings
};

/// Takes this reply's gold, experience and goods: the account has them, and the player is told. Gives the goods, for a
/// window that shows them.
std::vector<std::shared_ptr<IOrvaneGoods>> TakeGains(const Record& reply, const GainKeys& keys);

/// The playing character's experience, or the level that `reply` tells of.
inline constinit FromAbove<void(const Record& reply, int exp)> GainExperience;
