#pragma once
#include "ground/data/tables/sets/ItemBaseType.h"
#include "user/items/BasicOptionData.h"
#include "user/items/ItemSockets.h"

#include <memory>

class GSObject;

/// An owned item as sent by the server. Both functions throw FormatError if the record is too short or has wrong types.
struct ItemRecord {
    /// The main fields are bytes under the key "0", the others have optional keys.
    static ItemRecord FromPacked(const std::shared_ptr<GSObject>& obj);
    /// Each field has its own key.
    static ItemRecord FromKeyed(const std::shared_ptr<GSObject>& obj);

    int64_t serial = 0;
    int id = 0;
    int16_t count = 0, exp = 0, puzzleGroupId = 0;
    ITEM_POS position{};
    std::array<BasicOptionData, 4> options; // `option`, the row of the table, isn't set
    std::array<PuzzleEnchantInfo, 3> sockets;
    uint8_t grindingCount = 0, usedDurability = 0, tradable = 0;
};
