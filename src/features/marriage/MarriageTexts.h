#pragma once

/// Ids of texts that several parts of the marriage feature share.
namespace MarriageTexts {

inline constexpr int NoMarriage = 263856, TooLate = 263847, LockedItem = 263876, NewRing = 263864, CantMarry = 950105;

} // namespace MarriageTexts
