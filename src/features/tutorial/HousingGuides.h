#pragma once
#include "engine/Pending.h"

/// The help pages of the house, apart from the tutorial's own header, which half the game includes.
namespace TutorialGuides {

inline void ShowHousingGuide_Housing() { PENDING("tutorials"); }
inline void ShowHousingGuide_Furniture() { PENDING("tutorials"); }

} // namespace TutorialGuides
