#include "data/tables/maps/MapInfoData.h"

#include "data/db/SQLDataBase.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/Text.h"

namespace {

void ReadRecommendLevel(MapInfoData& row) {
    constexpr std::string_view nightmare = "night_";
    row.IsNightmareMap = row.recommend_level.find(nightmare) != std::string::npos;
    if (row.IsNightmareMap) row.recommend_level.erase(0, nightmare.size());

    const std::vector<std::string> levels = Text::Split(row.recommend_level, "~");
    if (levels.size() != 2) return row.recommend_level.clear();
    row.RecommendLevelMin = Parse(levels[0]);
    row.RecommendLevelMax = Parse(levels[1]);
}

} // namespace

Records<MapInfoData> MapInfoData::Read(const SQLDataBase& db) {
    auto rows = db.ReadSQLDataQuery<MapInfoData>(Format("SELECT {0} FROM MapInfoData WHERE width != 0", ColumnNames));
    for (MapInfoData& row : rows) ReadRecommendLevel(row);
    return rows;
}
