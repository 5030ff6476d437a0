#pragma once

/// Ids of button texts that several windows use.
namespace ButtonTexts {

inline constexpr int QuitGame = 261492; // "Do you want to quit the game?", for the back button
inline constexpr int Accept = 260040;
inline constexpr int Choose = 260044;
inline constexpr int TakeOff = 260048;
inline constexpr int Equip = 260049;
inline constexpr int Wear = 260059;
inline constexpr int Ok = 260072;
inline constexpr int Cancel = 260074;
inline constexpr int Go = 260085;
inline constexpr int Open = 260098;
inline constexpr int Use = 260099;
inline constexpr int Buy = 260135;
inline constexpr int Close = 261025;
inline constexpr int Craft = 261799;
inline constexpr int GoThere = 262200;
inline constexpr int Invite = 262348;

} // namespace ButtonTexts
