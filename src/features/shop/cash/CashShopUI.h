#pragma once
#include "engine/Pending.h"
#include "features/shop/cash/CashShopService.h"
#include "features/shop/cash/ShopTabType.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

/// The cash shop's window.
class CashShopUI : public OrvaneUIWindow, public IShop {
public:
    void ReserveGoToTab(ShopTabType tab) { PENDING("the cash shop"); }
    void ChangeShop(ShopTabType tab) override { PENDING("the cash shop"); }
};
