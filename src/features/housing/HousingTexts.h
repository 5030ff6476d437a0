#pragma once

/// The ids of what several windows of the house tell the player.
namespace HousingTexts {

inline constexpr int DecoPoints = 262174, Points = 262691, Minutes = 262418, InUse = 262171;
inline constexpr int PetHasLearnt = 240064, NoSeason = 240074;

} // namespace HousingTexts
