/*
 * Connects each main data base on first demand and remembers that in loaded, under one lock, so
 * that threads asking together connect it once.
 */
#include "data/db/OrvaneDB.h"

#include "core/Debugs.h"

std::shared_ptr<SQLDataBase> OrvaneDB::Load(const OrvaneMainDBType* type) {
    std::lock_guard guard(lock);
    if (bool& done = loaded[type->Key]; !done) {
        type->ConnectDB();
        static constexpr const char* names[] = {"Load GameDB", "Load TileDB", "Load ClientDB"};
        Debugs::LogWarning(names[type->Key]);
        // Set last, so that a ConnectDB that throws is tried again by the next Load.
        done = true;
    }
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
