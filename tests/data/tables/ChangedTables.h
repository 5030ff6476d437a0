#pragma once
#include "data/db/OrvaneDataMono.h"

/// Changes the sample world's tables in memory and lets a manager read them again.
template <class Manager>
Manager& ReadAgain(TableManagerName<Manager> manager, const std::shared_ptr<SQLDataBase>& db, const std::string& sql) {
    db->ExecQuery(sql);
    manager->ReadData(OrvaneDB::Instance());
    return *manager.Get();
}

inline std::shared_ptr<SQLDataBase> GameDB() { return OrvaneDB::Instance().GameDB(); }
inline std::shared_ptr<SQLDataBase> ClientDB() { return OrvaneDB::Instance().ClientDB(); }
