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

/// The current map with its grid, and changes from one map to another.
///     world->SetMapData(map); ...place the hero...; world->ProcessStartGame();
class GameSettingsManager : public SingletonGameObject<GameSettingsManager>, public MapGrid {
public:
    using Task = std::function<void()>;
    /// Events of a map change. Only one handler is called per frame.
    struct Phase : Signal<> {
        std::vector<Task> Tasks() const;
    };
    Phase OnStartMapChange;                // the old stage still exists
    Phase OnCompletedMapChange;            // stage, grid, hero, monsters and camera are ready
    Phase OnProcessAfterMapChangeComplete; // for work that can wait until the map is complete
    Phase OnStartGame;                     // raised last, before play begins
    Signal<> onATRChanged;                 // the house has a new size and new grids

    bool loaded = true; // whether the grid is that of the current map
    bool isDuringMapProcess = false;
    bool IsTimeLimitField = false;
    Ref<OrvaneOnline_StageBatcher> mapGen;

    // These are null if there is no such map.
    const MAPDATA* CurCurMapData() const { return curMapData; }
    const MAPDATA* PreMapData() const { return preMapData; }
    const WorldMapData* GetPlayerGroupData() const; // the current map's place on the world map
    /// Sets the current map. Its record must stay valid while it is used, like the records in the tables.
    const MAPDATA* SetMapData(const MAPDATA* mapData);
    /// Creates the house's own record, based on `mapData`.
    const MAPDATA* SetMapData(const MAPDATA* mapData, const UserHouseData& houseData);
    void ClearMapData() { preMapData = curMapData = nullptr; }

    // Map changes (game/field/MapChange.cpp). A new one replaces the current one. If a task fails, that is logged, and
    // the next task runs.

    /// Builds the current map behind the loading screen, once `effectTask` has finished.
    void ProcessStartGame(Routine effectTask = nullptr);
    void ProcessStartGame(std::shared_ptr<UserHouseData> houseData, std::shared_ptr<HouseDecoration> deco);
    bool IsDuringMapProcess() const { return isDuringMapProcess; }

    /// Clears the field. With removeCharObj, also removes the hero and the stage.
    void DeleteGameWorld(bool removeCharObj);
    void ClearMap(); // the stage is removed in the next frame
    void AdjustThemeToMapGenerator(int mapIndex);
    /// Makes routes out of the house lead back to the previous map.
    void SettingHousePrevMap(const MAPDATA* mapData, const MAPDATA* prevMapData);

    // The grid: additions to MapGrid.

    void SettingMapATR(const MAPDATA& mapData);
    void SettingHouseMapATR(const UserHouseData& house);
    void OnHouseSizeChanaged(const UserHouseData& house);
    void SetMapATRLineData(); // includes the current map's teleporters

    using OnRoute = std::function<void(bool found, const std::vector<MapATR>& route)>;
    // `onResult` is called in the next frame, so pass a Bound callback
    void FindATRLineData(int curATRLine, int findATRLine, OnRoute onResult);
    void FindATRLineData_(int curATRLine, int findATRLine, const OnRoute& onResult) const;
    MapCell GetMapXYtoNodeLeap(const MapNodeLeap& leap) const;
    /// Where a movement on the current map ends (see EndOfMove). Returns startPos while a map is being loaded.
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
