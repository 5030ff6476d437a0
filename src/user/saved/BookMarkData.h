#pragma once
#include <cstdint>
#include <string>

/// A kind of product that the player has bookmarked on the market.
struct BookMarkData {
    int groupID = 0;
    uint8_t itemType = 0;

    std::string ToString() const { return std::to_string(groupID) + "," + std::to_string(itemType); }
    bool operator==(const BookMarkData&) const = default;
};
