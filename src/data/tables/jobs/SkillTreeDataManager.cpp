#include "data/tables/jobs/SkillTreeDataManager.h"

TABLE_MANAGER(SkillTreeDataManager);

void SkillTreeDataManager::ReadData(OrvaneDB& db) {
    Records<SkillTreeData> levels;
    for (const CharacteristicData& row : db.GameDB()->ReadSQLData<CharacteristicData>())
        levels.Add() = SkillTreeData(row);
    m_SkillTreeDataList.Set(std::move(levels));
}
