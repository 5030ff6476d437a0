/*
 * Waits for a map change and then numbers ground cells of the new map; RegionsBench drives this
 * and paints the result. Two conditions start a run: the data has been reported as loaded, and
 * reload is set. OnFixedStep then starts WaitForMap, which waits for the manager's completion
 * signal, takes over the map's size and calls DivideArea. The numbers go into atrData, which Check
 * reads while it is still being filled and RegionsBench::Draw reads for the overlay.
 */
#include "devtools/field/AIMapTest.h"

#include "devtools/bench/FieldsPanel.h"
#include "devtools/bench/Overlay.h"
#include "engine/Fields.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/StageTileDataManager.h"

COMPONENT(AIMapTest);

void AIMapTest::NameFields(Fields& f) {
    f("stageID", stageID);
    f("mapGroupID", mapGroupID);
    f("reload", reload);
}

void AIMapTest::OnWake() {
    mapManager = Object().Get<GameSettingsManager>();
    mapGen = Object().Get<OrvaneOnline_StageBatcher>();
    BundlePatchManager::Instance()->PatchStart(); // runs in the background
}

void AIMapTest::OnAssetLoad() {
    loaded = true;
    OrvaneDB::Instance().LoadALL();
}

void AIMapTest::OnFixedStep() {
    // The order matters: while the data isn't loaded, exchange isn't reached, so the request stays
    // set until it can be served.
    if (loaded && std::exchange(reload, false)) StartRoutine(WaitForMap());
}

Routine AIMapTest::WaitForMap() {
    // Only one run waits at a time. A request that arrives meanwhile has already cleared reload
    // and ends here.
    if (std::exchange(mapChanging, true)) co_return;
    // This only checks that the map exists and logs its name. The change itself has to be started
    // elsewhere, as RegionsBench::ChangeMap does.
    const MAPDATA* wanted =
        MapDataManager::Instance()->GetMAPData(stageID, mapGroupID, [] { Debugs::Log("해당 맵 데이터가 없습니다."); });
    if (!wanted) {
        mapChanging = false;
        co_return;
    }
    Debugs::Log(wanted->Name);
    // The flag is shared with the handler, so it outlives this routine if the handler is still
    // registered.
    const auto completed = std::make_shared<bool>(false);
    const int handler = mapManager->OnCompletedMapChange.Add(this, [completed] { *completed = true; });
    while (!*completed) co_yield nullptr;
    mapManager->OnCompletedMapChange.Remove(handler);

    curMapData = mapManager->CurCurMapData();
    mapWidth = mapManager->mapWidth;
    mapHeight = mapManager->mapHeight;
    DivideArea();
    mapChanging = false;
}

// Regions.

static bool IsGround(TILEATR kind) {
    using enum TILEATR;
    return std::ranges::count(std::array{HighLand, MidLand, LowLand, DeepAscendDown, DeepAscendUp, ShallowAscendDown,
                                         ShallowAscendUp, NormalAscend, PushUp, DeepDescendDown, DeepDescendUp,
                                         ShallowDescendDown, ShallowDescendUp, NormalDescend}, kind) > 0;
}

void AIMapTest::DivideArea() {
    const auto cells = StageTileDataManager::Instance()->GetStageATR(curMapData->Stage, curMapData->Group);
    // Clears the numbers of the previous map, which Check would otherwise see as neighbours. The
    // extra column and row make mapWidth and mapHeight themselves valid indices, as the range
    // check below allows them.
    atrData.assign(static_cast<size_t>(mapWidth) + 1, std::vector<int>(static_cast<size_t>(mapHeight) + 1));
    int count = 0;
    for (const StageATR& cell : cells) {
        // Linked stages share one grid, side by side (1) or one below the other (2). With a link
        // of 1, TileX 5 of stage number 2 lands in column 205.
        const int x = cell.TileX + (curMapData->Map_Link == 1 ? cell.StageNumber * 100 : 0);
        const int y = cell.TileY + (curMapData->Map_Link == 2 ? cell.StageNumber * 200 : 0);
        if (x < 0 || x > mapWidth || y < 0 || y > mapHeight) continue;
        if (cell.ATR.empty() || !IsGround(static_cast<TILEATR>(cell.ATR[0]))) continue;
        atrData[static_cast<size_t>(x)][static_cast<size_t>(y)] = Check(x, y, count);
    }
    Debugs::Log("Region count : ", count);
}

int AIMapTest::Check(int x, int y, int& c) const {
    // Clamping keeps the lookups inside atrData. At an edge some of the eight positions then
    // coincide with others or with the cell itself.
    const int x0 = std::max(x - 1, 0), x1 = std::min(x + 1, mapWidth);
    const int y0 = std::max(y - 1, 0), y1 = std::min(y + 1, mapHeight);
    const std::pair<int, int> around[] = {{x0, y0}, {x0, y}, {x0, y1}, {x, y0}, {x, y1}, {x1, y0}, {x1, y}, {x1, y1}};
    for (const auto& [column, row] : around)
        if (atrData[static_cast<size_t>(column)][static_cast<size_t>(row)] != 0) return 0;
    return c++;
}

/// Adds an AIMapTest to the map's manager, reloads the current map, and marks the cells that have a number.
class RegionsBench : public Component {
public:
    void ChangeMap() {
        // Needed from the second call on, as the first run has cleared it. The routine starts at a
        // later fixed step and then waits for the change that ProcessStartGame begins.
        test->reload = true;
        test->OnAssetLoad();
        GameSettingsManager::Instance()->ProcessStartGame();
    }
    void NameFields(Fields& f) override { f.Action("ChangeMap", &RegionsBench::ChangeMap); }
    void OnStart() override {
        GameSettingsManager& world = *GameSettingsManager::Instance();
        // It has to be added to the manager's object, because AIMapTest::OnWake looks for the
        // manager there.
        test = world.Object().Add<AIMapTest>();
        test->stageID = world.CurCurMapData()->Stage;
        test->mapGroupID = world.CurCurMapData()->Group;
        FieldsPanel::Instance()->Show(test);
        Overlay::Instance()->OnDraw.Add(this, &RegionsBench::Draw);
    }

private:
    void Draw() {
        Overlay& overlay = *Overlay::Instance();
        overlay.matrix = {};
        overlay.color = {1, 0.2f, 0.6f, 0.8f};
        constexpr float width = MapGrid::tileWidth, height = MapGrid::tileHeight;
        for (size_t x = 0; x < test->atrData.size(); x++)
            for (size_t y = 0; y < test->atrData[x].size(); y++)
                if (test->atrData[x][y])
                    overlay.Box({(static_cast<float>(x) + 0.5f) * width, -(static_cast<float>(y) + 0.5f) * height},
                                {width, height});
    }
    Ref<AIMapTest> test;
};
COMPONENT(RegionsBench);
