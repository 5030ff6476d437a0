#include "game/events/AchieveDataManager.h"

#include "ground/data/tables/events/AchieveData.h"

TABLE_MANAGER(AchieveDataManager);

void AchieveDataManager::ReadData(OrvaneDB& db) {
    Records<AchieveDatas> made;
    for (const AchieveData& row : db.GameDB()->ReadSQLData<AchieveData>()) made.Add() = AchieveDatas(row);
    achieveDatasDic.Set(std::move(made));
}
