#pragma once
#include "ground/data/tables/shops/ShopTabType.h"

struct UIControlType;

namespace CashShopService {

const UIControlType* GetCurrentCashShopUIType(); // the cash shop of this edition
void Open(ShopTabType tab);

} // namespace CashShopService
