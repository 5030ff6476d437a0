#pragma once
#include "ground/core/EnumBaseType.h"

#define DATA_UNITS(ROW)        \
    ROW(BOOLEAN, 0, "BOOL")    \
    ROW(INTEGER, 1, "정수")    \
    ROW(PERCENT, 2, "백분율")  \
    ROW(PERMILLE, 3, "천분율") \
    ROW(STRING, 4, "문자열")

/// The type of a constant of the game.
struct DataUnit : EnumBaseType<DataUnit, uint8_t> {
    ENUM_ROWS(DataUnit, DATA_UNITS)
    static const DataUnit* GetByKey(uint8_t key) { return GetBaseByKey(key); }
    static std::span<const DataUnit> GetValues() { return Rows(); }
    bool IsInteger() const { return this == INTEGER || this == PERCENT || this == PERMILLE; }
};
