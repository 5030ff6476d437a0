#pragma once
#include "ground/core/PerHero.h"

#include <limits>

/// Which dungeons the hero could enter now. What he has left of the solo ones: PlayerLocalGameData.h.
namespace DungeonEntries {

// From which level each kind can be entered. The tables may be new after a sign-in.
inline constexpr int UnknownLevel = std::numeric_limits<int>::max();
inline PerAccount<int> MultiDungeonLevelLimit = UnknownLevel, ResourceDungeonLevelLimit = UnknownLevel,
                       EventMultiDungeonLevelLimit = UnknownLevel;

void UpdateDungeonInducing(); // the badge of the menu's dungeons: lit while there is one

} // namespace DungeonEntries
