/*
 * Reads the rows that describe a map's tiles. Each getter only chooses a row type, from which
 * ReadRows takes the column list and the table name. The Dic methods run the same queries and then
 * index the result by tile or by position.
 */
#include "ground/data/tables/maps/StageTileDataManager.h"

TABLE_MANAGER(StageTileDataManager);

namespace {

template <class Row>
Records<Row> ReadRows(auto... numbers) {
    // For StageFOM with 5 and 1 the table is 'StageFOM_5-1'. The quotes are needed because SQL
    // would otherwise read the hyphen as a minus.
    return OrvaneDB::Instance().TileDB()->ReadSQLDataQuery<Row>(
        Format("SELECT {0} FROM '{1}'", Row::ColumnNames, Row::TableName(numbers...)));
}

template <class Row>
std::unordered_map<int, Row> ByTileID(const Records<Row>& rows) {
    std::unordered_map<int, Row> palette;
    // try_emplace leaves an existing entry alone, which is what makes the first row win.
    for (const Row& row : rows) palette.try_emplace(row.TileID, row);
    return palette;
}

} // namespace

Records<StagePAL_Tile> StageTileDataManager::GetStagePAL_TileList(int stageID) const {
    return ReadRows<StagePAL_Tile>(stageID);
}

Records<StagePAL_AniGroup> StageTileDataManager::GetStagePAL_AniGroup(int stageID) const {
    return ReadRows<StagePAL_AniGroup>(stageID);
}

Records<StagePAL_Ani> StageTileDataManager::GetStagePAL_Ani(int stageID) const {
    return ReadRows<StagePAL_Ani>(stageID);
}

Records<StagePAL_AniCircle> StageTileDataManager::GetStagePAL_AniCircle(int stageID) const {
    return ReadRows<StagePAL_AniCircle>(stageID);
}

Records<StageBGI> StageTileDataManager::GetStageBGI(int stageID, int groupID) const {
    return ReadRows<StageBGI>(stageID, groupID);
}

Records<StageFOM> StageTileDataManager::GetStageFOM(int stageID, int groupID) const {
    return ReadRows<StageFOM>(stageID, groupID);
}

Records<StageATR> StageTileDataManager::GetStageATR(int stageID, int groupID) const {
    return ReadRows<StageATR>(stageID, groupID);
}

std::unordered_map<int, StagePAL_Tile> StageTileDataManager::GetStagePAL_TileDic(int stageID) const {
    // The palette holds copies, so the list can be a temporary.
    return ByTileID(GetStagePAL_TileList(stageID));
}

std::unordered_map<int, StagePAL_AniGroup> StageTileDataManager::GetStagePAL_AniGroupDic(int stageID) const {
    return ByTileID(GetStagePAL_AniGroup(stageID));
}

std::unordered_map<int, StagePAL_AniCircle> StageTileDataManager::GetStagePAL_AniCircleDic(int stageID) const {
    return ByTileID(GetStagePAL_AniCircle(stageID));
}

std::map<int, std::map<int, std::vector<StageFOM>>> StageTileDataManager::GetStageFOMDic(int stageID,
                                                                                         int groupID) const {
    std::map<int, std::map<int, std::vector<StageFOM>>> placed;
    // The operator [] creates a map number or layer when its first row arrives, so those without
    // tiles have no entry. The outer maps are sorted, so iterating gives layers in ascending
    // order.
    for (const StageFOM& row : GetStageFOM(stageID, groupID)) placed[row.StageNumber][row.LayerIndex].push_back(row);
    return placed;
}
