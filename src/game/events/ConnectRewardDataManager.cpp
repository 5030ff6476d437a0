#include "game/events/ConnectRewardDataManager.h"

TABLE_MANAGER(ConnectRewardDataManager);

void ConnectRewardDataManager::ReadData(OrvaneDB& db) {
    Records<ConnectRewardData> rows = db.GameDB()->ReadSQLData<ConnectRewardData>();
    std::ranges::stable_sort(rows, {}, &ConnectRewardData::pos);
    rewards.Set(std::move(rows));
}
