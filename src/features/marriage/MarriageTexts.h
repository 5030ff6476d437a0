#pragma once

/// The ids of what several parts of a marriage tell the player.
namespace MarriageTexts {

inline constexpr int NoMarriage = 263856, TooLate = 263847, BadWord = 260156, LockedItem = 263876;

} // namespace MarriageTexts
