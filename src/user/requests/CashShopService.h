#pragma once
#include "ground/data/tables/shops/ShopTabType.h"

struct UIControlType;

/// The cash shop.
namespace CashShopService {

const UIControlType* GetCurrentCashShopUIType(); // of this edition
void Open(ShopTabType tab);

} // namespace CashShopService
