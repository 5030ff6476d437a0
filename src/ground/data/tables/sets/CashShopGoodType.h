#pragma once
#include "ground/core/EnumBaseType.h"

#define CASH_SHOP_GOOD_TYPES(ROW) \
    ROW(COSTUME, 14, "코스튬") \
    ROW(COSMETIC, 15, "성형") \
    ROW(SOCIAL, 16, "소셜")

/// The groups of products in the beauty shop.
struct CashShopGoodType : EnumBaseType<CashShopGoodType, uint8_t> {
    ENUM_ROWS(CashShopGoodType, CASH_SHOP_GOOD_TYPES)
    static const CashShopGoodType* GetByKey(uint8_t key) { return GetBaseByKey(key); }
};
