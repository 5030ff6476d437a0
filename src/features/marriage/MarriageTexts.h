#pragma once

/// The ids of what several parts of a marriage tell the player.
namespace MarriageTexts {

inline constexpr int NoMarriage = 263856, TooLate = 263847, LockedItem = 263876, NewRing = 263864, CantMarry = 950105;

} // namespace MarriageTexts
