#pragma once
#include "ground/core/EnumBaseType.h"

#define DROP_TYPES(ROW) \
    ROW(NONE, 0, "NONE") \
    ROW(ITEMS, 1, "아이템들") \
    ROW(ITEM, 2, "아이템") \
    ROW(PETS, 3, "펫들") \
    ROW(PET, 4, "펫") \
    ROW(NO_DROP, 5, "노 드랍") \
    ROW(CASH, 7, "캐쉬") \
    ROW(MILEAGE, 8, "마일리지") \
    ROW(ELLI, 9, "엘리") \
    ROW(BUDDY_POINT, 10, "우정포인트")

/// The kind of thing that a row of a drop table gives.
struct DropType : EnumBaseType<DropType, uint8_t> {
    ENUM_ROWS(DropType, DROP_TYPES)
    static const DropType* GetByKey(uint8_t key) { return GetBaseByKey(key); }
};
