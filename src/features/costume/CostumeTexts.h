#pragma once

/// Ids of texts that several costume windows share.
namespace CostumeTexts {

inline constexpr int OwnThingsAgain = 260371; // "You wear your own things again."
inline constexpr int TryOn = 262220;
inline constexpr int TakeOff = 262223;

} // namespace CostumeTexts
