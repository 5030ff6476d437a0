#pragma once
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Says that a currency is short, and leads to the cash shop. Each currency has a template of its own, like
/// CommonPopupBuyDia, with the message and the tab.
class CommonPopupBuy : public OrvaneUIPopup {
public:
    ShopTabType tab = ShopTabType::None; // none: that which the shop shows first
    void GoToCashShop();
    void NameFields(Fields& f) override;
};
