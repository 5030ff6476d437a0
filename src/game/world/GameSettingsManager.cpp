#include "game/world/GameSettingsManager.h"

#include "engine/Engine.h"
#include "engine/draw/Screen.h"
#include "game/hub/Channel.h"
#include "game/world/PlacesOnMap.h"
#include "game/world/grid/HouseGrid.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "ground/core/Debugs.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapThemeDataManager.h"
#include "ground/data/tables/maps/StageTileDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/net/MapState.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "user/badges/Notices.h"
#include "user/character/quests/CharacterQuestInfo.h"
#include "user/house/UserHouseData.h"

static constexpr int HouseRows = HouseGrid::Rows, HouseDoorEvent = 4277;

IMPLEMENT_HOOK(CurrentMapState, [] {
    const auto world = GameSettingsManager::Instance();
    if (!world->loaded) return MapState::Building;
    if (OwnChannel().isWaitingMapLoad) return MapState::Awaited;
    return world->IsDuringMapProcess() ? MapState::Starting : MapState::Stands;
});

IMPLEMENT_HOOK(CurrentMapIndex, [] {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return map ? map->MapIndex : 0;
});

IMPLEMENT_HOOK(MapAnswersBackKey, [] {
    const bool loads = GameSettingsManager::Instance()->IsDuringMapProcess();
    if (loads) WarnInField(RefusalTexts::PleaseWait);
    return loads;
});

void GameSettingsManager::OnWake() {
    mapGen = Object().Get<OrvaneOnline_StageBatcher>();
    if (!mapGen) mapGen = Object().Add<OrvaneOnline_StageBatcher>();
    UserGameSettings::LoadSettings();
}

void GameSettingsManager::OnStart() { Screen::SetFrameRate(30 + 15 * UserGameSettings::FrameLockSetting()); }

void GameSettingsManager::OnQuit() { UserGameSettings::SaveSettings(); }

const MAPDATA* GameSettingsManager::SetMapData(const MAPDATA* mapData) {
    preMapData = std::exchange(curMapData, mapData);
    return mapData;
}

static void SetHouseSize(MAPDATA& map, const UserHouseData& house) {
    map.Tile_Width_Count = house.HouseTileWidth();
    map.Tile_Height_Count = HouseRows;
    map.Map_Width_Size = house.HousePixelWidth();
    map.Map_Height_Size = HouseRows * cMap::BaseTileHeight;
}

const MAPDATA* GameSettingsManager::SetMapData(const MAPDATA* mapData, const UserHouseData& houseData) {
    MAPDATA& map = houseMapData = mapData ? *mapData : MAPDATA();
    map.MapIndex = BasisDataManager::Instance()->GetInt(BasisType::HOUSE_FIRST_MAP_INDEX);
    map.Stage = map.MapIndex / 100;
    map.Group = map.MapIndex % 100;
    map.Name = cText::GetText(ThingTexts::MyHouse);
    map.Map_Count = map.Map_Link = 1;
    map.BaseX = 256;
    map.BaseY = 1408;
    map.ReturnMapIndex = 0;
    SetHouseSize(map, houseData);
    return SetMapData(&map);
}

void GameSettingsManager::ClearMap() {
    if (!mapGen) mapGen = Object().Add<OrvaneOnline_StageBatcher>();
    StartRoutine(mapGen->asyncDeleteStageMap());
}

void GameSettingsManager::AdjustThemeToMapGenerator(int mapIndex) {
    mapGen->SetOverlayColor(MapThemeDataManager::Instance()->GetMapThemeByMapID(mapIndex)->Color());
}

void GameSettingsManager::SettingHousePrevMap(const MAPDATA* mapData, const MAPDATA* prevMapData) {
    // when going from one house to another, keep the exit
    if (!prevMapData || prevMapData->MapIndex == mapData->MapIndex) return;
    const MapNodeTree* tree = MapDataManager::Instance()->GetMapNodeTree(mapData->MapIndex);
    if (auto* door = tree ? tree->GetMapNextLeap(HouseDoorEvent) : nullptr) door->NextMapIndex = prevMapData->MapIndex;
}

// The grid.

void GameSettingsManager::SettingMapATR(const MAPDATA& mapData) {
    Fill(mapData, {}); // clear the grid first, in case the table is missing
    const auto rows =
        StageTileDataManager::Instance()->GetStageATR(mapData.StageResourceID(), mapData.GroupResourceID());
    Debugs::Log("GetStageATR");
    Fill(mapData, rows);
    Debugs::Log("ATR 맵 로드 완료");
}

void GameSettingsManager::SettingHouseMapATR(const UserHouseData& house) {
    mapWidth = house.HouseTileWidth();
    mapHeight = HouseRows;
    atrData = mapGen->finalizedATR;
    SetMapATRLineData();
}

void GameSettingsManager::OnHouseSizeChanaged(const UserHouseData& house) {
    SetHouseSize(houseMapData, house);
    SettingHouseMapATR(house);
    onATRChanged();
}

void GameSettingsManager::SetMapATRLineData() {
    if (!curMapData) return DeriveLines();
    const MAPDATA& map = *curMapData;
    const auto tables = MapDataManager::Instance();
    std::vector<Teleport> teleports;
    for (const MAPEVENT* event : tables->GetDataList_MAPEVENT(map.StageResourceID(), map.GroupResourceID())) {
        const EVENTPORTAL* to = tables->GetData_EVENTPORTAL(event->EventTypeID);
        if (event->eEventType() != eMAPEVENTType::TELEPORT || !to) continue;
        const auto [dx, dy] = cMap::SegmentOffset(map.Map_Link, event->MapID, map.Map_Width_Size, map.Map_Height_Size);
        teleports.push_back({Vector2(event->PosX + dx, event->PosY + dy), Vector2(to->PosX, to->PosY)});
    }
    DeriveLines(teleports);
}

void GameSettingsManager::FindATRLineData(int curATRLine, int findATRLine, OnRoute onResult) {
    Engine::Post(Bound(this, [=, this] { FindATRLineData_(curATRLine, findATRLine, onResult); }));
}

void GameSettingsManager::FindATRLineData_(int curATRLine, int findATRLine, const OnRoute& onResult) const {
    const auto route = FindRoute(curATRLine, findATRLine);
    if (onResult) onResult(route.has_value(), route.value_or(std::vector<MapATR>()));
}

const WorldMapData* GameSettingsManager::GetPlayerGroupData() const {
    const WorldMapGroup* group =
        curMapData ? MapDataManager::Instance()->GetWorldMapGroupByMapIndex(curMapData->MapIndex) : nullptr;
    return group ? group->Member(curMapData->MapIndex) : nullptr;
}

MapCell GameSettingsManager::GetMapXYtoNodeLeap(const MapNodeLeap& leap) const {
    const MapCell start = GetMapXY(leap), cell = GetMapXYtoMapXY(start.x, start.y);
    return {cell.x ? cell.x : 1, cell.y ? cell.y : 1};
}

Vector2 GameSettingsManager::CalculateFinalPos_Precise(Vector2 startPos, int facingDirection, int speedx, int speedy,
                                                       int duration) {
    if (OwnChannel().isWaitingMapLoad) return startPos;
    return Instance()->EndOfMove(startPos, facingDirection, speedx, speedy, duration);
}
