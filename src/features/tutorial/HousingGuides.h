#pragma once

/// The help pages of the house, apart from the tutorial's own header, which half the game includes.
namespace TutorialGuides {

void ShowHousingGuide_Housing();
void ShowHousingGuide_Furniture();

} // namespace TutorialGuides
