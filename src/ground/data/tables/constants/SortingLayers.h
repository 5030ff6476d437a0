#pragma once

/// A house is drawn layer after layer. A renderer's sortingOrder is its layer and its order there. What isn't of the
/// house itself, the characters above all, has an order near 0 and so is on Default.
namespace Constants::SortingLayers {

inline constexpr int Step = 1 << 20;
inline constexpr int StageMapBackground = -3 * Step, StageMapBackTile = -2 * Step, StageMapMidTile = -Step, Default = 0,
                     StageMapForeTile = Step, StageMapForeground = 2 * Step;

} // namespace Constants::SortingLayers
