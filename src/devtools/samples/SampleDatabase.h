#pragma once
#include "ground/data/db/SQLDataBase.h"
#include "ground/data/tables/maps/EVENTPORTAL.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/WORLD_MAP_GROUP.h"
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/npcs/NpcData.h"
#include "ground/data/tables/npcs/NpcTalkData.h"

/// The maps and NPCs of the test scenes' database.
namespace SampleDatabase {

inline constexpr char mapDatabaseString[] = "Data/Orvane_Main", testDatabaseString[] = "Sample/SKILL_USE_DB";

// Opened on first use, and kept open until the run ends.
std::shared_ptr<SQLDataBase> MapDatabase();
std::shared_ptr<SQLDataBase> TestDatabase();

// Empty until loaded.
inline PerRun<std::vector<WORLD_MAP_GROUP>> WorldMapMaster;
inline PerRun<std::vector<EVENTPORTAL>> EventPortalMaster;
inline PerRun<std::vector<MapInfoData>> MapInfoMaster;
inline PerRun<std::vector<MOBARRANGE>> MonsterSpawnMaster;
inline PerRun<std::vector<NpcData>> NpcDataList;
inline PerRun<std::vector<NpcTalkData>> NpcTalk;
inline PerRun<std::vector<MAPEVENT>> MapEventMaster;

void LoadDataSet(); // loads all tables above
void LoadWorldMapGroup();
void LoadEventPortal();
void LoadMapInfo();
void LoadMonsterSpawnInfo();
void loadNpcData();
void loadNpcTalk();
void LoadMapEvent();
inline void LoadMob_Action() {}

} // namespace SampleDatabase
