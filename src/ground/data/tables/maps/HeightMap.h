#pragma once
#include "engine/Vector.h"

#include <map>
#include <set>
#include <span>

struct LayerTileData;

/// The rows in which a map's layers have ground.
struct HeightMap {
    std::map<std::pair<int, int>, std::set<int>> heightMapDic; // by layer and column

    /// Where a point of the world comes to rest on the layer; unchanged where that has no ground in its column.
    Vector2 GetFixedPos(int layer, Vector2 vPos) const;
    /// The first ground below y, or y; both count rows upwards, so they are negative.
    int GetNextGround(int layer, int x, int y) const;
    bool isIgnore(int layer, int x, int y) const; // the tile isn't the layer's
};

/// Those of all maps. Layer 0 is the tile grid itself: it moves no point and ignores no tile.
class HeightMapGroup {
public:
    void Init(std::span<const LayerTileData> layerTileDataList);
    Vector2 GetFixedPos(int layer, int mapIndex, Vector2 vPos) const;
    bool isIgnore(int layer, int mapIndex, int x, int y) const;

private:
    std::map<int, HeightMap> mapGroupDic;
};
