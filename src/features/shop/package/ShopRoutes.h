#pragma once
#include "ground/data/tables/shops/ShopTabType.h"

/// Opens the window that a tab belongs to, on that tab: where banners and advertised packages lead. A tab that nobody
/// can be sent to opens nothing.
void GoToShopWithShopTab(ShopTabType tab);
bool IsShopTabOpen(ShopTabType tab); // to the hero, by now
