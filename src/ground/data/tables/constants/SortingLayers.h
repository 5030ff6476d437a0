#pragma once

/// The drawing layers of a house. A renderer's sortingOrder is the sum of its layer and its order in that layer.
/// Objects that aren't part of the house, mainly characters, have an order near 0 and are therefore on the Default
/// layer.
namespace Constants::SortingLayers {

inline constexpr int Step = 1 << 20;
inline constexpr int StageMapBackground = -3 * Step, StageMapBackTile = -2 * Step, StageMapMidTile = -Step, Default = 0,
                     StageMapForeTile = Step, StageMapForeground = 2 * Step;

} // namespace Constants::SortingLayers
