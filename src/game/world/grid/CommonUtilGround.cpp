#include "game/world/grid/CommonUtilGround.h"

#include "engine/Numbers.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapDataManager.h"

static int ColumnOf(float x, float W, int mapWidth) { return std::max(1, std::min(ToInt(x / W), mapWidth - 1)); }

/// Returns the first row, searching downwards from the area, for which `counts` is true. Never checks the top row and
/// the last one.
static std::optional<int> FirstRow(float H, int mapHeight, Rect area, auto counts) {
    for (int row = std::max(1, ToInt(-area.y / H)); row < mapHeight - 1; row++)
        if (counts(row)) return row;
    return std::nullopt;
}

float CommonUtil::GetNearestGround(float x, Rect area, int layer) {
    const GameSettingsManager& map = *GameSettingsManager::Instance();
    const int column = ColumnOf(x, map.tileWidth, map.mapWidth);
    const int mapIndex = map.CurCurMapData() ? map.CurCurMapData()->MapIndex : 0;
    const auto isGround = [&](int row) { return map.TileAt(column, row).HasSurface(); };
    const HeightMapGroup& layers = MapDataManager::Instance()->heightMapGroup;

    auto row = FirstRow(map.tileHeight, map.mapHeight, area,
                        [&](int each) { return isGround(each) && !layers.isIgnore(layer, mapIndex, column, each); });
    if (!row) row = FirstRow(map.tileHeight, map.mapHeight, area, isGround);
    if (!row) return area.Top();
    return -(*row + map.TileAt(column, *row).SurfaceDepth(x / map.tileWidth - column)) * map.tileHeight;
}

int CommonUtil::GetNearestGround_mapY(float W, float H, int mapWidth, int mapHeight, const ATRGrid& atrData, float x,
                                      Rect area) {
    const int column = ColumnOf(x, W, mapWidth);
    const auto isGround = [&](int row) { return ExtendedATR::GetATRInfo(atrData(column, row)).HasSurface(); };
    return FirstRow(H, mapHeight, area, isGround).value_or(mapHeight - 1);
}

int CommonUtil::GetNearestGroundLine(float W, float H, int mapWidth, int mapHeight, const ATRGrid& atrData,
                                     const ATRGrid& atrLineData, float x, Rect area) {
    return atrLineData(ColumnOf(x, W, mapWidth), GetNearestGround_mapY(W, H, mapWidth, mapHeight, atrData, x, area));
}

bool CommonUtil::CheckSpawnXY(float W, float H, int mapWidth, int mapHeight, float x, Rect area) {
    const int column = ToInt(x / W), row = ToInt(-area.y / H);
    return column > 0 && column < mapWidth && row > 0 && row < mapHeight;
}
