#pragma once
#include "ground/core/Singleton.h"
#include "ground/data/db/OrvaneMainDBType.h"

/// The main data bases for whoever reads them; each opens on the first use after Clear.
class OrvaneDB : public Singleton<OrvaneDB> {
public:
    std::shared_ptr<SQLDataBase> GameDB() { return Load(OrvaneMainDBType::GameDB); }
    std::shared_ptr<SQLDataBase> TileDB() { return Load(OrvaneMainDBType::TileDB); }
    std::shared_ptr<SQLDataBase> ClientDB() { return Load(OrvaneMainDBType::ClientDB); }
    /// The files may have changed: the next use opens them anew.
    void Clear();
    void LoadALL();

private:
    std::shared_ptr<SQLDataBase> Load(const OrvaneMainDBType* type);
    std::mutex lock;
    std::array<bool, 3> loaded{};
};
