/*
 * Loads buffs, item sets, random options and health values, and answers searches over them. Buffs
 * are converted to BuffGameData while loading, and set names are looked up then too, so the texts
 * must be available before ReadData runs.
 */
#include "ground/data/tables/skills/BuffDataManager.h"

#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/tables/skills/BuffData.h"
#include "ground/data/texts/cText.h"

TABLE_MANAGER(BuffDataManager);

const BuffGameData* BuffDataManager::GetBuffDatas(int id) const {
    if (const BuffGameData* buff = buffDatasDic.Find(id)) return buff;
    std::lock_guard guard(placeholdersLock);
    // try_emplace keeps an existing placeholder, and a std::map doesn't move its entries, so
    // pointers handed out earlier stay valid. Known ids return above without taking the lock.
    return &placeholders.try_emplace(id, id).first->second;
}

const OptionGameData* BuffDataManager::GetOptionData(int id) const {
    return OptionDataManager::Instance()->GetOptionData(id);
}

const SetTableData* BuffDataManager::GetSetTableData(int setID, int setCount) const {
    for (const SetTableData& row : GetSetTableData(setID))
        if (row.set_count == setCount) return &row;
    return nullptr;
}

std::vector<const SetTableData*> BuffDataManager::GetSetTableData(std::string_view setName) const {
    std::vector<const SetTableData*> sets;
    for (const SetTableData& row : setDataDic.Rows())
        if (&row == setDataDic.Find(row.set_id) &&
            cText::GetText(row.set_name_id, "").find(setName) != std::string::npos)
            sets.push_back(&row);
    return sets;
}

std::vector<const OptionGameData*> BuffDataManager::GetRingOptionSlotInfos(const ItemGameData& ring, int level) const {
    std::vector<const OptionGameData*> options;
    // The ring's levels are stored as set_count in rows of SetType 1. Bonuses of lower levels
    // aren't included.
    for (const SetTableData& row : GetSetTableData(ring.m_nSetTableId))
        if (row.SetType == 1 && row.set_count == level) options.push_back(GetOptionData(row.set_option_index));
    return options;
}

void BuffDataManager::ReadData(OrvaneDB& db) {
    Records<BuffGameData> buffs;
    for (const BuffData& row : db.GameDB()->ReadSQLData<BuffData>()) buffs.Add() = BuffGameData(row);
    buffDatasDic.Set(std::move(buffs));

    Records<SetTableData> sets = db.GameDB()->ReadSQLData<SetTableData>();
    for (SetTableData& row : sets) row.set_name = cText::GetText(row.set_name_id);
    setDataDic.Set(std::move(sets));

    randomOptionGroupDic.Read(db.GameDB());
    healthData.Read(db.GameDB());
}
