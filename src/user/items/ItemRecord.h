#pragma once
#include "ground/data/tables/sets/ItemBaseType.h"
#include "user/items/BasicOptionData.h"
#include "user/items/ItemSockets.h"

#include <memory>

class GSObject;

/// An owned item as the server sends it. Both readers throw FormatError for one that is short or of wrong types.
struct ItemRecord {
    /// The core as bytes under "0", the rest under optional keys.
    static ItemRecord FromPacked(const std::shared_ptr<GSObject>& obj);
    /// A key for each field.
    static ItemRecord FromKeyed(const std::shared_ptr<GSObject>& obj);

    int64_t serial = 0;
    int id = 0;
    int16_t count = 0, exp = 0, puzzleGroupId = 0;
    ITEM_POS position{};
    std::array<BasicOptionData, 4> options; // without their rows
    std::array<PuzzleEnchantInfo, 3> sockets;
    uint8_t grindingCount = 0, usedDurability = 0, tradable = 0;
};
