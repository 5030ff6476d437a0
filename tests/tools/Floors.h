#pragma once
#include <algorithm>
#include <string>
#include <vector>

/// From below. Each is a library that links with those before it alone.
inline const std::vector<std::string> Floors = {"engine", "ground/core", "ground/data", "ground/ui", "ground/net",
                                                "user",   "game",        "features",    "app"};

/// Of a path below src. Above all floors stands whatever else there is, such as the developers' tools.
inline size_t FloorOf(const std::string& path) {
    const auto holds = [&](const std::string& floor) { return path.starts_with(floor + "/"); };
    return std::ranges::find_if(Floors, holds) - Floors.begin();
}
