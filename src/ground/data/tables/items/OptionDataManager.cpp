/*
 * Converts the option rows to their game form at load time and finds them by id, making
 * placeholders on demand.
 */
#include "ground/data/tables/items/OptionDataManager.h"

#include "ground/data/tables/items/OptionData.h"

TABLE_MANAGER(OptionDataManager);

void OptionDataManager::ReadData(OrvaneDB& db) {
    Records<OptionGameData> made;
    for (const OptionData& row : db.GameDB()->ReadSQLData<OptionData>()) made.Add() = OptionGameData(row);
    options.Set(std::move(made));
}

const OptionGameData* OptionDataManager::GetOptionData(int id) const {
    if (const OptionGameData* option = options.Find(id)) return option;
    std::lock_guard guard(placeholdersLock);
    // An existing entry is reused, and map nodes never move, so pointers handed out earlier stay
    // valid.
    return &placeholders.try_emplace(id, id).first->second;
}
