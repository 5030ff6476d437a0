#pragma once
#include "ground/core/EnumBaseType.h"

#define CURRENCY_CODES(ROW)                                  \
    ROW(KRW, 1, "한국 원화", "KRW", "n0", "AOS Price")       \
    ROW(USD, 2, "미국 달러", "USD", "#,0.00", "Shop_icon_8") \
    ROW(HKD, 3, "홍콩 달러", "HKD", "#,0.00", "Shop_icon_8") \
    ROW(TWD, 4, "대만 달러", "TWD", "#,0.00", "Shop_icon_8") \
    ROW(THB, 7, "태국 바트", "THB", "#,0.00", "Currency_thb")

/// A real currency, such as won.
struct CurrencyCode : EnumBaseType<CurrencyCode> {
    std::string_view Code, FormatString, IconName;
    ENUM_ROWS(CurrencyCode, CURRENCY_CODES)

    static const CurrencyCode* GetByKey(int key) { return GetBaseByKey(key); }
    /// The currency of the products' local_price; null if the game's constants define none.
    static const CurrencyCode* LocalPriceCurrencyCode();
};
