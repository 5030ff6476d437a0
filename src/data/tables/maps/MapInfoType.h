#pragma once
#include <string_view>

enum class MapInfoType : int {
    NONE = -1, FIELD = 0, SAFETY_ZONE = 1, DUNGEON = 2, GUILD = 3, Single = 4, GINDUN = 5, HOUSE = 6, PVP = 7,
    LOCAL = 8, WEDDING = 9,
};

constexpr std::string_view EnumName(MapInfoType type) {
    constexpr std::string_view names[] = {"NONE",   "FIELD", "SAFETY_ZONE", "DUNGEON", "GUILD",  "Single",
                                          "GINDUN", "HOUSE", "PVP",         "LOCAL",   "WEDDING"};
    return type >= MapInfoType::NONE && type <= MapInfoType::WEDDING ? names[static_cast<int>(type) + 1] : "";
}
