#pragma once
#include "engine/Signal.h"
#include "ground/core/Singleton.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/maps/MAPDATA.h"

class OrvaneOnline_StageBatcher;
struct HouseDecoration;
struct MapNodeLeap;
struct UserHouseData;
struct WorldMapData;

/// The current map with its grid, and the way from one map to the next:
///     world->SetMapData(map); ...place the own character...; world->ProcessStartGame();
class GameSettingsManager : public SingletonGameObject<GameSettingsManager>, public MapGrid {
public:
    using Task = std::function<void()>;
    /// A map change calls its subscribers one a frame.
    struct Phase : Signal<> {
        std::vector<Task> Tasks() const;
    };
    Phase OnStartMapChange;                // the old stage still stands
    Phase OnCompletedMapChange;            // stage, grid, own character, monsters and camera are in place
    Phase OnProcessAfterMapChangeComplete; // follow-up work
    Phase OnStartGame;                     // last, before play begins
    Signal<> onATRChanged;                 // the house has a new size, and new grids

    bool loaded = true; // the grid belongs to the current map
    bool isDuringMapProcess = false;
    bool IsTimeLimitField = false;
    Ref<OrvaneOnline_StageBatcher> mapGen;

    // Null where there is none.
    const MAPDATA* CurCurMapData() const { return curMapData; }
    const MAPDATA* PreMapData() const { return preMapData; }
    const WorldMapData* GetPlayerGroupData() const; // the current map's on the world map
    /// The record must outlive its use, as those of the tables do.
    const MAPDATA* SetMapData(const MAPDATA* mapData);
    /// Makes the house's own record from that one.
    const MAPDATA* SetMapData(const MAPDATA* mapData, const UserHouseData& houseData);
    void ClearMapData() { preMapData = curMapData = nullptr; }

    // The map change (game/field/MapChange.cpp). A new one ends the one that runs; a failed task is logged and skipped.

    /// Builds the current map behind the loading screen, after `effectTask` has ended.
    void ProcessStartGame(Routine effectTask = nullptr);
    void ProcessStartGame(std::shared_ptr<UserHouseData> houseData, std::shared_ptr<HouseDecoration> deco);
    bool IsDuringMapProcess() const { return isDuringMapProcess; }

    /// Tears the field down; the own character and the stage too if asked for.
    void DeleteGameWorld(bool removeCharObj);
    void ClearMap(); // the stage goes in the next frame
    void AdjustThemeToMapGenerator(int mapIndex);
    /// Lets routes lead out of the house to where the player came from.
    void SettingHousePrevMap(const MAPDATA* mapData, const MAPDATA* prevMapData);

    // The grid, beyond what MapGrid offers.

    void SettingMapATR(const MAPDATA& mapData);
    void SettingHouseMapATR(const UserHouseData& house);
    void OnHouseSizeChanaged(const UserHouseData& house);
    void SetMapATRLineData(); // with the current map's teleports

    using OnRoute = std::function<void(bool found, const std::vector<MapATR>& route)>;
    void FindATRLineData(int curATRLine, int findATRLine, OnRoute onResult); // in the next frame: give a Bound one
    void FindATRLineData_(int curATRLine, int findATRLine, const OnRoute& onResult) const;
    MapCell GetMapXYtoNodeLeap(const MapNodeLeap& leap) const;
    /// EndOfMove on the current map; the start while one is being loaded.
    static Vector2 CalculateFinalPos_Precise(Vector2 startPos, int facingDirection, int speedx, int speedy,
                                             int duration);

    void OnWake() override;
    void OnStart() override;
    void OnQuit() override;

private:
    struct Step;
    void Begin(Routine process);
    Routine Process(Routine effectTask, std::vector<Step> steps, bool endsReconnect);
    Routine ExecuteTasks(std::vector<Task> tasks, std::string desc);
    Routine BuildHouse(std::shared_ptr<UserHouseData> house, std::shared_ptr<HouseDecoration> deco,
                       std::function<void(float)> progress);
    std::vector<Task> EndCreateTasks(const MAPDATA* mapData);
    void ShowPhase(const std::string& desc) const;

    const MAPDATA* preMapData = nullptr;
    const MAPDATA* curMapData = nullptr;
    MAPDATA houseMapData;
    Routine startRoutine;
    float curProc = 0, totalProc = 0;
};
