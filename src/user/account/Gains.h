#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/Hook.h"

class IOrvaneGoods;

/// Returns held + gain, limited to the range from 0 to the largest int.
int Sum(int held, int gain);

/// The keys under which a reply contains what the player has received. Kinds whose key is null are skipped.
struct GainKeys {
    const char* goods = nullptr; // an array with a record for each item, pet or currency
    const char* gold = nullptr;  // the increase
    const char* exp = nullptr;   // the increase; "lv2" is the new level, if any
};

/// Adds the reply's gold, experience, items and so on to the account. Returns the items, pets and currencies, so that
/// the caller can show them.
std::vector<std::shared_ptr<IOrvaneGoods>> TakeGains(const Record& reply, const GainKeys& keys);

/// Gives the hero experience, or the new level if `reply` contains one.
inline constinit Hook<void(const Record& reply, int exp)> GainExperience;
