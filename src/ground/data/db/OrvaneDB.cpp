#include "ground/data/db/OrvaneDB.h"

#include "ground/core/Debugs.h"
#include "ground/data/db/WorkersDB.h"

std::shared_ptr<SQLDataBase> OrvaneDB::Load(const OrvaneMainDBType* type) {
    if (WorkersDB* own = WorkersDB::Current()) return own->Load(*type);
    std::lock_guard guard(lock);
    if (auto open = type->data(); open && loaded[type->Key]) return open;
    type->ConnectDB();
    static constexpr const char* names[] = {"Load GameDB", "Load TileDB", "Load ClientDB"};
    Debugs::LogWarning(names[type->Key]);
    loaded[type->Key] = true;
    return type->data();
}

void OrvaneDB::Clear() {
    std::lock_guard guard(lock);
    loaded = {};
}

void OrvaneDB::LoadALL() {
    std::lock_guard guard(lock);
    for (const OrvaneMainDBType& type : OrvaneMainDBType::GetValues()) type.ConnectDB();
}
