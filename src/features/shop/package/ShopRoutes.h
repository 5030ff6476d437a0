#pragma once
#include "ground/data/tables/shops/ShopTabType.h"

/// Opens the window that contains a tab, on that tab; used by banners and advertised packages. Does nothing for tabs
/// that can't be opened this way.
void GoToShopWithShopTab(ShopTabType tab);
bool IsShopTabOpen(ShopTabType tab); // whether the hero has unlocked the tab
