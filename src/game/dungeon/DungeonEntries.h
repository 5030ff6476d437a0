#pragma once
#include "ground/core/PerHero.h"

#include <limits>

/// Tells which dungeons the hero could enter now. For the entries left in solo dungeons, see PlayerLocalGameData.h.
namespace DungeonEntries {

// The lowest level for each kind of dungeon. Per account, as the tables may be new after signing in.
inline constexpr int UnknownLevel = std::numeric_limits<int>::max();
inline PerAccount<int> MultiDungeonLevelLimit = UnknownLevel, ResourceDungeonLevelLimit = UnknownLevel,
                       EventMultiDungeonLevelLimit = UnknownLevel;

void UpdateDungeonInducing(); // shows the menu's dungeon badge if any dungeon can be entered

} // namespace DungeonEntries
