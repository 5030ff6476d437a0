#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <string>
#include <vector>

struct DungeonData;

/// Requirements, prices and rewards of dungeons.
namespace DungeonTerms {

inline constexpr int FromLevelText = 262900;

/// "Entries today: 2/3"; the text has placeholders for both numbers.
std::string EntriesText(int textId, int left, int full);

/// Whether the hero has equipped a weapon. If not, tells the player, since it isn't possible to equip one in the
/// dungeon.
bool HoldsWeapon();

// New entries into a party dungeon, for diamonds.
int ResetPrice(int resetsToday, bool ofEventDungeon); // in most editions, rises with each reset, except for events
int ResetPrice(const DungeonData& dungeon);
void OfferReset(const DungeonData& dungeon);

// The first runs of party dungeons each day give a bonus.
int WithBonus(int amount);
std::vector<GiftData> Gifts(const DungeonData& dungeon, bool isBonus); // gold and experience of each run

} // namespace DungeonTerms
