#pragma once
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Tells the player that a currency is too low, and leads to the cash shop. Each currency has its own template, such as
/// CommonPopupBuyDia, which sets the message and the tab.
class CommonPopupBuy : public OrvaneUIPopup {
public:
    ShopTabType tab = ShopTabType::None; // None: the shop's first tab
    void GoToCashShop();
    void NameFields(Fields& f) override;
};
