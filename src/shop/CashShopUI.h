/*
 * Declares the cash shop's window, the tab number it can be sent to, and a lookup of its current
 * window type.
 */
#pragma once
#include "engine/Pending.h"
#include "ui/framework/windows/OrvaneUIWindow.h"

enum class ShopTabType : int { CashShop_Gold = 15 };

namespace CashShopService {
// The result is null, so a caller must cope with having no type.
inline const UIControlType* GetCurrentCashShopUIType() { return PENDING("the cash shop", nullptr); }
} // namespace CashShopService

class CashShopUI : public OrvaneUIWindow {
public:
    void ReserveGoToTab(ShopTabType tab) { PENDING("the cash shop"); }
};
