#pragma once
class Kit2dSprite;

/// Icons for a house's deco points and likes.
namespace HousingIcons {

void ShowOption(Kit2dSprite& icon, int houseOption); // the HouseOptionData reached by its deco points
void ShowLikes(Kit2dSprite& icon, int likes);

} // namespace HousingIcons
