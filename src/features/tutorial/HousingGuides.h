#pragma once

/// The help pages of the house. Separate from the tutorial's header, which half of the game includes.
namespace TutorialGuides {

void ShowHousingGuide_Housing();
void ShowHousingGuide_Furniture();

} // namespace TutorialGuides
