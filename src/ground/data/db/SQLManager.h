#pragma once
#include "ground/core/Singleton.h"
#include "ground/data/db/SQLDataBase.h"

#include <map>

/// The open databases by name.
class SQLManager : public Singleton<SQLManager> {
public:
    /// Opens a database and keeps it open. Returns false if the path is empty or the name is already used.
    bool AddDataBase(const std::string& dbName, const std::string& pathORname, SQLDataBaseType sqlType,
                     const std::string& hexKey);
    bool AddDataBase(const std::string& dbName, std::shared_ptr<SQLDataBase> db);
    std::shared_ptr<SQLDataBase> Item(const std::string& dbName) const; // null if there is none
    bool Contain(const std::string& dbName) const { return Item(dbName) != nullptr; }
    std::vector<std::string> Keys() const;
    std::vector<std::shared_ptr<SQLDataBase>> GetDBs() const; // in the order of Keys
    size_t Count() const { return Keys().size(); }
    /// Closes the database and removes it from the list.
    void Remove(const std::string& dbName);
    void RemoveAll();

private:
    mutable std::mutex lock;
    std::map<std::string, std::shared_ptr<SQLDataBase>> DBs;
};
