/*
 * Defines the gift types, looks them up by a plain int and translates those that are currencies
 * into payment types.
 */
#include "ground/data/tables/sets/GiftType.h"

#include "ground/data/tables/sets/PayType.h"

#include <utility>

#define ROW(name, description) {{{static_cast<uint8_t>(E_GIFT_TYPE::name), description}}},
DEFINE_ENUM_WITH(GiftType, GIFT_TYPES, ROW)
#undef ROW

const GiftType* GiftType::GetGiftType(int key) {
    // The range test must come before the cast to a byte. Without it, 258 would wrap to 2 and be
    // taken for ITEM. Numbers outside 0 to 255, such as MAIL = -1, are reported and give null.
    if (std::in_range<uint8_t>(key)) return GetBaseByKey(static_cast<uint8_t>(key));
    ReportMissingEnumKey(TextOf(key), typeid(GiftType));
    return nullptr;
}

const PayType* GiftType::ConvertToPayType() const {
    // The names differ in places: GOLD is paid as ELLY and BUDDY_POINT as BUDDY.
    switch (Kind()) {
    case E_GIFT_TYPE::DIA: return PayType::DIA;
    case E_GIFT_TYPE::MILEAGE: return PayType::MILEAGE;
    case E_GIFT_TYPE::GOLD: return PayType::ELLY;
    case E_GIFT_TYPE::BUDDY_POINT: return PayType::BUDDY;
    case E_GIFT_TYPE::GUILD_COIN: return PayType::GUILD_COIN;
    case E_GIFT_TYPE::BLUE_DIA: return PayType::BLUE_DIA;
    default: return PayType::NONE;
    }
}
