/*
 * Loads the attendance rewards in id order. The index is built from the stored rows, so Set must
 * come before Build.
 */
#include "ground/data/tables/events/ETCDataManager.h"

TABLE_MANAGER(ETCDataManager);

void ETCDataManager::ReadData(OrvaneDB& db) {
    Records<LoginBonusData> rows = db.GameDB()->ReadSQLData<LoginBonusData>();
    std::ranges::stable_sort(rows, {}, &LoginBonusData::id);
    loginBonusList.Set(std::move(rows));
    byGroup.Build(loginBonusList.Rows());
}
