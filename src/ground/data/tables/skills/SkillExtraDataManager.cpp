/*
 * Reads the stage rows from the game database and converts each to a SkillExtraData before the
 * table takes them over.
 */
#include "ground/data/tables/skills/SkillExtraDataManager.h"

#include "ground/data/tables/skills/DBSkillExtraData.h"

TABLE_MANAGER(SkillExtraDataManager);

void SkillExtraDataManager::ReadData(OrvaneDB& db) {
    Records<SkillExtraData> skills;
    for (const DBSkillExtraData& row : db.GameDB()->ReadSQLData<DBSkillExtraData>("SkillExtraData")) skills.Add() = row;
    skillExDataDic.Set(std::move(skills));
}
