/*
 * Looks buffs up in the table and makes a placeholder for an unknown id.
 */
#include "combat/BuffDataManager.h"

#include "data/tables/skills/BuffData.h"

TABLE_MANAGER(BuffDataManager);

const BuffGameData* BuffDataManager::GetBuffDatas(int id) const {
    if (const BuffGameData* buff = buffDatasDic.Find(id)) return buff;
    std::lock_guard guard(placeholdersLock);
    // A map's nodes stay put, so pointers handed out earlier stay valid as more are added.
    return &placeholders.try_emplace(id, id).first->second;
}

void BuffDataManager::ReadData(OrvaneDB& db) {
    Records<BuffGameData> buffs;
    for (const BuffData& row : db.GameDB()->ReadSQLData<BuffData>()) buffs.Add() = BuffGameData(row);
    buffDatasDic.Set(std::move(buffs));
}
