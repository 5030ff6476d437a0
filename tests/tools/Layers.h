#pragma once
#include <algorithm>
#include <string>
#include <vector>

/// The libraries, from the lowest layer to the highest. Each links only with those before it.
inline const std::vector<std::string> Layers = {"engine", "ground/core", "ground/data", "ground/ui", "ground/net",
                                                "user",   "game",        "features",    "app"};

/// The layer of a path below src. Everything else, such as the developer tools, is above all layers.
inline size_t LayerOf(const std::string& path) {
    const auto holds = [&](const std::string& layer) { return path.starts_with(layer + "/"); };
    return std::ranges::find_if(Layers, holds) - Layers.begin();
}
