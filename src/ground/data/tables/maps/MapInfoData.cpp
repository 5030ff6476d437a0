/*
 * Loads the map table and turns each recommended level from text into numbers. Read fetches only
 * rows with a width, then passes each one to ReadRecommendLevel, which changes the row in place.
 */
#include "ground/data/tables/maps/MapInfoData.h"

#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "ground/data/db/SQLDataBase.h"

namespace {

void ReadRecommendLevel(MapInfoData& row) {
    constexpr std::string_view nightmare = "night_";
    row.IsNightmareMap = row.recommend_level.find(nightmare) != std::string::npos;
    // "night_30~40" becomes "30~40" with IsNightmareMap set.
    if (row.IsNightmareMap) row.recommend_level.erase(0, nightmare.size());

    const std::vector<std::string> levels = Text::Split(row.recommend_level, "~");
    // Text without exactly two parts is cleared, so HasRecommendLevel is false and both limits
    // stay 0.
    if (levels.size() != 2) return row.recommend_level.clear();
    if (!TryParse(levels[0], row.RecommendLevelMin) || !TryParse(levels[1], row.RecommendLevelMax))
        throw SqliteException(Format("MapInfoData.recommend_level of map {0} holds {1}, which is not two numbers",
                                     row.Map, row.recommend_level));
}

} // namespace

Records<MapInfoData> MapInfoData::Read(const SQLDataBase& db) {
    auto rows = db.ReadSQLDataQuery<MapInfoData>(Format("SELECT {0} FROM MapInfoData WHERE width != 0", ColumnNames));
    for (MapInfoData& row : rows) ReadRecommendLevel(row);
    return rows;
}
