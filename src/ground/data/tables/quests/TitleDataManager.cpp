/*
 * Loads the title table and picks titles from it by scanning all rows with a condition. The
 * results point at the table's own rows, and a list is empty when nothing fits.
 */
#include "ground/data/tables/quests/TitleDataManager.h"

TABLE_MANAGER(TitleDataManager);

void TitleDataManager::ReadData(OrvaneDB& db) { titles.Read(db.GameDB()); }

static std::vector<const TitleData*> Chosen(const Records<TitleData>& rows, const auto& fits) {
    std::vector<const TitleData*> chosen;
    for (const TitleData& row : rows)
        if (fits(row)) chosen.push_back(&row);
    return chosen;
}

std::vector<const TitleData*> TitleDataManager::GetTitleDataListByType(int type) const {
    return Chosen(titleDataList(), [=](const TitleData& row) { return row.title_type == type; });
}

std::vector<const TitleData*> TitleDataManager::GetTitleDataListById(int hundred) const {
    // Integer division drops the last two digits, so hundred = 12 picks the ids 1200 to 1299.
    return Chosen(titleDataList(), [=](const TitleData& row) { return row.title_id / 100 == hundred; });
}
