#pragma once
#include <cstdint>

/// A pet on offer on the market.
struct ProductPetData {
    int64_t seq = 0;
    int16_t petID = 0, skillID = 0, skillExp = 0, petExp = 0;
    uint8_t attrStone = 0, skillDmgVal = 0;
    int16_t attachedItemID = 0, attachedItemAttackVal = 0, attachedItemOptionType = 0;
    uint8_t attachedItemVal = 0;
};
