/*
 * Turns a house option or a number of likes into the number of a housing icon, and shows that
 * sprite.
 */
#include "features/housing/HousingIcons.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

#include <algorithm>

static void ShowIcon(Kit2dSprite& icon, int number) {
    icon.SetSprite(OrvaneUIManager::Instance()->HousingCollectionData(), Format("housing_icon_{0}", number));
}

// Option 1 shows housing_icon_27.
void HousingIcons::ShowOption(Kit2dSprite& icon, int houseOption) { ShowIcon(icon, houseOption + 26); }

void HousingIcons::ShowLikes(Kit2dSprite& icon, int likes) {
    static constexpr int bands[] = {100, 200, 350, 500, 850};
    // Each band is an inclusive upper limit, so the bands must stay in ascending order: 100 likes
    // give icon 51, 101 give 52, and more than 850 give 56.
    ShowIcon(icon, 51 + static_cast<int>(std::ranges::lower_bound(bands, likes) - std::begin(bands)));
}
