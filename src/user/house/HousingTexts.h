#pragma once
#include "engine/Format.h"
#include "ground/data/texts/cText.h"

#include <algorithm>

/// Ids of texts that several windows of the house use.
namespace HousingTexts {

inline constexpr int Minutes = 262418, InUse = 262171, PetHasLearnt = 240064, NoSeason = 240074, HighestGrade = 240025,
                     TooLittleGold = 240094, NoHouse = 240140, NobodysHouse = 240144, NotFromHere = 240146,
                     WalkToSeller = 261542, DecoPoints = 262174;

/// The remaining time in minutes, at least one.
inline std::string MinutesLeft(int seconds) {
    return seconds > 0 ? Format(cText::GetText(Minutes), std::max(seconds / 60, 1)) : "-";
}

} // namespace HousingTexts
