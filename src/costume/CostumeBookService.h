#pragma once
#include <cstdint>

/// The rules of the costume book. An appearance value has the look in its low half and the dye in its high one.
class CostumeBookService {
public:
    static int16_t ExtractAppearId(int appearance) { return static_cast<int16_t>(appearance); }
    static int16_t ExtractColor(int appearance) { return static_cast<int16_t>(appearance >> 16); }
    /// What a look is registered under; no two looks share one.
    static int AppearKey(int16_t appearId, uint8_t itemType) { return appearId * 256 + itemType; }
};
