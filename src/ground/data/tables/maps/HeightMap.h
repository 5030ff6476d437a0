#pragma once
#include "engine/Vector.h"

#include <map>
#include <set>
#include <span>

struct LayerTileData;

/// The rows in which the layers of a map have ground.
struct HeightMap {
    std::map<std::pair<int, int>, std::set<int>> heightMapDic; // by layer and column

    /// Moves a point down to the ground of the layer. Returns it unchanged if the layer has no ground in that column.
    Vector2 GetFixedPos(int layer, Vector2 vPos) const;
    /// The first ground below y, or y if there is none. Rows are counted upwards, so both values are negative.
    int GetNextGround(int layer, int x, int y) const;
    bool isIgnore(int layer, int x, int y) const; // the tile doesn't belong to the layer
};

/// The height maps of all maps. Layer 0 is the tile grid itself, so it moves no points and ignores no tiles.
class HeightMapGroup {
public:
    void Init(std::span<const LayerTileData> layerTileDataList);
    Vector2 GetFixedPos(int layer, int mapIndex, Vector2 vPos) const;
    bool isIgnore(int layer, int mapIndex, int x, int y) const;

private:
    std::map<int, HeightMap> mapGroupDic;
};
