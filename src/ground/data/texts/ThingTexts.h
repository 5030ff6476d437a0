#pragma once

/// Ids of names and short words that several windows use.
namespace ThingTexts {

inline constexpr int Times = 260006; // "x"
inline constexpr int None = 260042;
inline constexpr int No = 260052;
inline constexpr int Yes = 260053;
inline constexpr int Armour = 260056;
inline constexpr int Attack = 260060;
inline constexpr int Unknown = 260069; // "Unknown item"
inline constexpr int Guild = 260070;
inline constexpr int Whisper = 260079;
inline constexpr int Pets = 260129;       // "Pet"
inline constexpr int Experience = 260130; // "EXP"
inline constexpr int MyHouse = 260938;
inline constexpr int BattlePower = 261871;
inline constexpr int Fury = 261894; // "FP"
inline constexpr int Mana = 261895; // "MP"
inline constexpr int Equipment = 262163;
inline constexpr int Draws = 262202;
inline constexpr int Advertising = 262359;
inline constexpr int Tradable = 263091;    // "Can be traded"
inline constexpr int NotTradable = 263092; // "Can't be traded"
inline constexpr int NoKnownPlace = 264051;

} // namespace ThingTexts
