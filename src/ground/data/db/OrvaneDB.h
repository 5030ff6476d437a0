#pragma once
#include "ground/core/Singleton.h"
#include "ground/data/db/OrvaneMainDBType.h"

/// The main databases, for reading. Each is opened on first use, and again after Clear.
class OrvaneDB : public Singleton<OrvaneDB> {
public:
    std::shared_ptr<SQLDataBase> GameDB() { return Load(OrvaneMainDBType::GameDB); }
    std::shared_ptr<SQLDataBase> TileDB() { return Load(OrvaneMainDBType::TileDB); }
    std::shared_ptr<SQLDataBase> ClientDB() { return Load(OrvaneMainDBType::ClientDB); }
    /// Call this when the files may have changed: the next access opens them again.
    void Clear();
    void LoadALL();

private:
    std::shared_ptr<SQLDataBase> Load(const OrvaneMainDBType* type);
    std::mutex lock;
    std::array<bool, 3> loaded{};
};
