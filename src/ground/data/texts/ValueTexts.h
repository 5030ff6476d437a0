#pragma once

/// Ids of texts with placeholders that several windows use (see FilledText.h).
namespace ValueTexts {

inline constexpr int CountInBrackets = 262662; // "({count})"
inline constexpr int Option = 262670;          // "{option_name}"
inline constexpr int StrongAgainst = 262675;   // "Strong against {attribute_name}"
inline constexpr int Attack = 262681;          // "Attack {value}"
inline constexpr int Points = 262691;          // "{point} points"
inline constexpr int ItemAndCount = 262698;    // "{item_name} x{count}"
inline constexpr int Seconds = 262703;         // "{second} s"
inline constexpr int MinutesLeft = 262704;     // "{minute} min left"
inline constexpr int HoursLeft = 262706;       // "{hour} h left"
inline constexpr int DaysLeft = 262710;        // "{day} d left"
inline constexpr int TimeLeft = 262879;        // "{time} left"
inline constexpr int Floor = 262906;           // "Floor {floor}"
inline constexpr int Times = 262936;           // "{count}x"
inline constexpr int SuggestedAttack = 262961; // "Suggested attack: {value}"
inline constexpr int Rank = 262972;            // "No. {rank}"
inline constexpr int People = 262973;          // "People: {count}"
inline constexpr int FromLevel = 262981;       // "From level {level}"
inline constexpr int FreeIn = 263021;          // "Free in {hour}:{minute}:{second}"
inline constexpr int BattlePower = 263131;     // "Battle power {value}"
inline constexpr int HealthLevel = 263510;     // "Health level {level}"
inline constexpr int CountOfMost = 263512;     // "{count}/{max_count}"
inline constexpr int DungeonDrop = 264052;     // "{user_name} has found {color}{item_name}[/c] in {dungeon_name}!"
inline constexpr int ShortFloor = 943002;      // "{0}F"

} // namespace ValueTexts
