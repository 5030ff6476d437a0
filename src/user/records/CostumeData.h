#pragma once
#include <cstdint>

class GSObject;

/// A look that is registered in the costume book.
struct CostumeData {
    uint8_t itemType = 0;
    int16_t appearId = 0, color = 0;

    static CostumeData Read(const GSObject& record);
    bool operator==(const CostumeData&) const = default;
};
