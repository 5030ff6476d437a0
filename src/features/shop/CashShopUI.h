#pragma once
#include "engine/Pending.h"
#include "features/shop/CashShopService.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

enum class ShopTabType : int { CashShop_Dia = 14, CashShop_Gold = 15, CashShop_BluDia = 25 };

/// The cash shop's window.
class CashShopUI : public OrvaneUIWindow {
public:
    void ReserveGoToTab(ShopTabType tab) { PENDING("the cash shop"); }
};
