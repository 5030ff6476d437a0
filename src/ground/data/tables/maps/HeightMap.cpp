/*
 * Finds the ground below a point in a map's separate layers, and tells which tiles a layer lacks.
 * Init files the table's tiles by map, then by layer and column, and both look-ups read from that.
 * Layer 0 and maps without such tiles are passed over.
 */
#include "ground/data/tables/maps/HeightMap.h"

#include "engine/Numbers.h"
#include "ground/data/tables/maps/LayerTileData.h"
#include "ground/data/tables/maps/cMap.h"

Vector2 HeightMap::GetFixedPos(int layer, Vector2 vPos) const {
    const int column = ToInt(vPos.x / cMap::TileTexelWidth);
    if (!heightMapDic.contains({layer, column})) return vPos;
    return {vPos.x, GetNextGround(layer, column, ToInt(vPos.y / cMap::TileTexelHeight)) * cMap::TileTexelHeight};
}

int HeightMap::GetNextGround(int layer, int x, int y) const {
    const auto rows = heightMapDic.find({layer, x});
    if (rows == heightMapDic.end()) return y;
    // Stored rows count down from the top, so y is negated for the search and the result negated
    // back. With ground in rows 3, 5 and 9, y = -5 gives -9: ground in the point's own row doesn't
    // count.
    const auto below = rows->second.upper_bound(-y);
    return below == rows->second.end() ? y : -*below;
}

bool HeightMap::isIgnore(int layer, int x, int y) const {
    const auto rows = heightMapDic.find({layer, x});
    return rows == heightMapDic.end() || !rows->second.contains(y);
}

void HeightMapGroup::Init(std::span<const LayerTileData> layerTileDataList) {
    mapGroupDic.clear();
    for (const LayerTileData& tile : layerTileDataList)
        mapGroupDic[tile.mapIndex].heightMapDic[{tile.layer, tile.x}].insert(tile.y);
}

Vector2 HeightMapGroup::GetFixedPos(int layer, int mapIndex, Vector2 vPos) const {
    return layer != 0 && mapGroupDic.contains(mapIndex) ? mapGroupDic.at(mapIndex).GetFixedPos(layer, vPos) : vPos;
}

bool HeightMapGroup::isIgnore(int layer, int mapIndex, int x, int y) const {
    return layer != 0 && mapGroupDic.contains(mapIndex) && mapGroupDic.at(mapIndex).isIgnore(layer, x, y);
}
