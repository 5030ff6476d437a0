#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <string>
#include <vector>

struct DungeonData;

/// What a dungeon costs and gives.
namespace DungeonTerms {

inline constexpr int FromLevelText = 262900;

/// "Entries today: 2/3"; the text has places for both counts.
std::string EntriesText(int textId, int left, int full);

/// Nobody goes in unarmed: there is no bag inside. Whoever holds no weapon is told so.
bool HoldsWeapon();

// New entries into a party dungeon, for diamonds.
int ResetPrice(int resetsToday, bool ofEventDungeon); // in most editions it rises with each one of the day
int ResetPrice(const DungeonData& dungeon);
void OfferReset(const DungeonData& dungeon);

// The day's first runs of party dungeons give more.
int WithBonus(int amount);
std::vector<GiftData> Gifts(const DungeonData& dungeon, bool isBonus); // gold and experience, for each run

} // namespace DungeonTerms
