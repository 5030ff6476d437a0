#pragma once
class Kit2dSprite;

/// Icons for a house's deco points and likes.
namespace HousingIcons {

// houseOption: id of the HouseOptionData that the house has reached with its deco points
void ShowOption(Kit2dSprite& icon, int houseOption);
void ShowLikes(Kit2dSprite& icon, int likes);

} // namespace HousingIcons
