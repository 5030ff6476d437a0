#pragma once

/// Ids of texts for making and improving items and pets, and for their options.
namespace ImproveTexts {

inline constexpr int EachPieceGets = 261574; // "Each piece gets:\n"
inline constexpr int SomeOfThese = 261575;   // "{0} of these"
inline constexpr int SureOptions = 261577;   // "{0} option for sure"
inline constexpr int MakeIt = 261907;
inline constexpr int CarriesMore = 261909; // "It carries something that will be gone too. Go on?"
inline constexpr int Precious = 261910;    // "This is a rare one. Go on?"
inline constexpr int Improved =
    262528; // "It has grown or been improved, and all of that would be lost. Use it up anyway?"
inline constexpr int MaterialsMissing = 262562; // "Some materials are missing."
inline constexpr int CarriesNow = 262669;       // "It carries {item_name} now."

} // namespace ImproveTexts
