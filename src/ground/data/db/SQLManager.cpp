/*
 * Keeps shared databases in a map sorted by name, guarded by one mutex. Lookups hand out copies of
 * the shared pointers, so a database object outlives its removal while a caller still holds it.
 * The mutex isn't recursive, so a method that holds it must not call another that locks.
 */
#include "ground/data/db/SQLManager.h"

bool SQLManager::AddDataBase(const std::string& dbName, const std::string& pathORname, SQLDataBaseType sqlType,
                             const std::string& hexKey) {
    return !pathORname.empty() && AddDataBase(dbName, std::make_shared<SQLDataBase>(sqlType, pathORname, hexKey));
}

bool SQLManager::AddDataBase(const std::string& dbName, std::shared_ptr<SQLDataBase> db) {
    std::lock_guard guard(lock);
    // A name in use keeps its old database, and the result is false.
    return DBs.emplace(dbName, std::move(db)).second;
}

std::shared_ptr<SQLDataBase> SQLManager::Item(const std::string& dbName) const {
    std::lock_guard guard(lock);
    const auto found = DBs.find(dbName);
    return found == DBs.end() ? nullptr : found->second;
}

std::vector<std::string> SQLManager::Keys() const {
    std::lock_guard guard(lock);
    std::vector<std::string> names;
    for (const auto& [name, db] : DBs) names.push_back(name);
    return names;
}

std::vector<std::shared_ptr<SQLDataBase>> SQLManager::GetDBs() const {
    std::lock_guard guard(lock);
    std::vector<std::shared_ptr<SQLDataBase>> all;
    for (const auto& [name, db] : DBs) all.push_back(db);
    return all;
}

void SQLManager::Remove(const std::string& dbName) {
    std::lock_guard guard(lock);
    const auto found = DBs.find(dbName);
    if (found == DBs.end()) return;
    // Erasing alone would not close it while others hold the pointer.
    found->second->Close();
    DBs.erase(found);
}

void SQLManager::RemoveAll() {
    // Works on a copy of the names, as Remove locks by itself. Databases added meanwhile stay.
    for (const std::string& name : Keys()) Remove(name);
}
