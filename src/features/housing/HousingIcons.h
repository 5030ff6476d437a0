#pragma once
class Kit2dSprite;

/// The pictures of a house's worth and of how well it is liked.
namespace HousingIcons {

void ShowOption(Kit2dSprite& icon, int houseOption); // the HouseOptionData that its deco points have reached
void ShowLikes(Kit2dSprite& icon, int likes);

} // namespace HousingIcons
