/*
 * Opens two sample databases on demand and copies the tables of one of them into shared lists.
 * Each loader reads through MapDatabase, which opens the database on the first call, then sorts or
 * filters the rows and replaces its own list. The loaders don't depend on each other, so one can
 * be called alone or again to refresh its list.
 */
#include "devtools/samples/SampleDatabase.h"

namespace SampleDatabase {

// Takes the caller's slot by reference, so that the opened database stays there. Once the slot is
// filled, the path is no longer looked at.
static std::shared_ptr<SQLDataBase> Opened(std::shared_ptr<SQLDataBase>& db, const char* path) {
    if (!db) db = std::make_shared<SQLDataBase>(SQLDataBaseType::ResourceToMEMORY, path);
    return db;
}

std::shared_ptr<SQLDataBase> MapDatabase() {
    // This slot belongs to this function alone; TestDatabase has its own, so the two databases can
    // be open together.
    static PerRun<std::shared_ptr<SQLDataBase>> db;
    return Opened(*db, mapDatabaseString);
}

std::shared_ptr<SQLDataBase> TestDatabase() {
    static PerRun<std::shared_ptr<SQLDataBase>> db;
    return Opened(*db, testDatabaseString);
}

template <class T>
static std::vector<T> Read(const char* table) { return MapDatabase()->ReadDataList<T>(table); }

/// Sorts rows by a number. Equal rows keep the table's order.
template <class T>
static std::vector<T> Sorted(std::vector<T> rows, int T::*by) {
    // The member pointer serves as the projection, so rows are compared by that number alone.
    std::ranges::stable_sort(rows, {}, by);
    return rows;
}

void LoadDataSet() {
    LoadWorldMapGroup();
    LoadEventPortal();
    LoadMapInfo();
    LoadMonsterSpawnInfo();
    loadNpcData();
    loadNpcTalk();
    LoadMapEvent();
}

void LoadWorldMapGroup() {
    *WorldMapMaster = Sorted(Read<WORLD_MAP_GROUP>("WORLD_MAP_GROUP"), &WORLD_MAP_GROUP::No);
    // Groups without a name are dropped; the order of the rest is kept.
    std::erase_if(*WorldMapMaster, [](const auto& each) { return each.name.empty(); });
}
void LoadEventPortal() { *EventPortalMaster = Sorted(Read<EVENTPORTAL>("EVENTPORTAL"), &EVENTPORTAL::No); }
void LoadMapInfo() { *MapInfoMaster = Sorted(Read<MapInfoData>("MapInfoData"), &MapInfoData::No); }
void LoadMonsterSpawnInfo() {
    *MonsterSpawnMaster = Sorted(Read<MOBARRANGE>("MOBARRANGE"), &MOBARRANGE::StageID);
    // Entries that would spawn nothing are dropped.
    std::erase_if(*MonsterSpawnMaster, [](const auto& each) { return each.Count == 0; });
}
// Not sorted, unlike the map tables: the NPC rows keep the order in which they were read.
void loadNpcData() { *NpcDataList = Read<NpcData>("NpcData"); }
void loadNpcTalk() { *NpcTalk = Read<NpcTalkData>("NpcTalkData"); }
void LoadMapEvent() {
    // Copied into a vector because Sorted takes one and this call is read differently from the
    // others.
    const auto rows = MapDatabase()->ReadSQLData<MAPEVENT>("MAPEVENT");
    *MapEventMaster = Sorted(std::vector<MAPEVENT>(rows.begin(), rows.end()), &MAPEVENT::No);
    std::erase_if(*MapEventMaster, [](const auto& each) { return each.eEventType() == eMAPEVENTType::EMPTY; });
}

} // namespace SampleDatabase
