/*
 * Defines the rows of CashShopGoodType from the list in its header.
 */
#include "ground/data/tables/sets/CashShopGoodType.h"

DEFINE_ENUM(CashShopGoodType, CASH_SHOP_GOOD_TYPES)
