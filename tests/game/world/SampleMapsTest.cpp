#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "tests/game/world/MapWorld.h"

#include <set>

namespace {

using SampleMapsTest = MapWorld;

TEST_F(SampleMapsTest, EachMapNeedsFewDrawCalls) {
    const std::tuple<const char*, int, float, float> views[] = {
        {"town", 101, 320, 800},     {"town_top", 101, 1200, 336},   {"meadow", 102, 900, 800},
        {"meadow_hill", 102, 2250, 704}, {"woods", 103, 3200, 800}, {"cellar", 201, 900, 800}};
    for (const auto& [name, map, x, y] : views) {
        Enter(map);
        StandAt(x, y);
        Picture(std::string("world_") + name);
        Screen::Open({name, 854, 480, false});
        Frame();
        Screen::Close();
        EXPECT_THAT(drawStats.drawCalls, testing::AllOf(testing::Ge(2), testing::Le(20))) << name;
    }
}

TEST_F(SampleMapsTest, SkyCoversWideAndPortraitScreens) {
    UseScreen(1560, 720);
    Enter(102);
    const auto expectCovered = [&](const char* name) {
        for (const Vector2 corner : {Vector2{0, 0}, {2880, 960}}) {
            StandAt(corner.x, corner.y);
            const Ref<SceneObject> sky = world->Object().Find("MAP_BACKGROUND/sky");
            const Bounds own = sky->Get<Kit2dSprite>()->GetBounds();
            const Vector3 eye = camera->Object().Position();
            const Vector3 low = sky->Matrix().Point(own.Min()) - eye, high = sky->Matrix().Point(own.Max()) - eye;
            const Rect view = camera->tkCamera->ScreenExtents();
            EXPECT_TRUE(low.x <= view.x && low.y <= view.y && high.x >= view.Right() && high.y >= view.Top()) << name;
        }
        Picture(name);
    };
    expectCovered("world_wide");
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    UseScreen(480, 854);
    Frames(50);
    expectCovered("world_upright");
}

TEST_F(SampleMapsTest, EveryPlatformCanBeReachedFromTheEntranceAndBack) {
    for (const int map : {101, 102, 103, 201}) {
        Enter(map);
        const MapCell entrance = world->GetMapXYtoMapXY(world->CurCurMapData()->BaseX / 32, 49);
        const int home = world->atrLineData(entrance.x, entrance.y);
        std::set<int> lines;
        for (const MapATR& tile : world->MapATRList) {
            if (world->TileAt(tile.MapX, tile.MapY).IsHorizontalRope() || tile.ATRLine == 0) continue;
            EXPECT_EQ(world->atrData(tile.MapX, tile.MapY), tile.ATRData);
            if (!lines.insert(tile.ATRLine).second) continue;
            SCOPED_TRACE(Format("map {0}, column {1}, row {2}", map, tile.MapX, tile.MapY));
            EXPECT_TRUE(world->FindRoute(home, tile.ATRLine));
            EXPECT_TRUE(world->FindRoute(tile.ATRLine, home));
        }
        EXPECT_GT(lines.size(), 5u);
    }
}

TEST_F(SampleMapsTest, FightingOrArrivingHeroesStayInsideThePicture) {
    for (const int stage : {1, 2, 3, 4, 320})
        for (const MAPDATA& map : maps->GetMAPDataList(stage)) {
            SCOPED_TRACE(map.MapIndex);
            Enter(map.MapIndex);
            const auto isOpen = [&](int segment, int x) {
                return !world->TileAt((segment * map.Map_Width_Size + x) / 32, 0).IsWall();
            };
            EXPECT_FALSE(isOpen(0, 80) || isOpen(map.Map_Count - 1, map.Map_Width_Size - 80));
            for (const MOBARRANGE& area : MobArrangeManager::Instance()->mobArrangeDic.All(map.MapIndex))
                EXPECT_TRUE(isOpen(area.MapID, area.RectLeft) && isOpen(area.MapID, area.RectRight)) << area.No;
            for (const MAPEVENT& event : maps->GetDataList_MAPEVENT(stage))
                if (event.MapIndex() == map.MapIndex && event.eEventType() == eMAPEVENTType::PORTAL)
                    EXPECT_TRUE(isOpen(event.MapID, event.PosX)) << event.No;
        }
}

TEST_F(SampleMapsTest, RouteDownFromTheMeadowsFirstPlatformUsesItsLadder) {
    Enter(102);
    const auto route = world->FindRoute(world->atrLineData(30, 40), world->atrLineData(20, 50));
    ASSERT_TRUE(route);
    for (const MapATR& step : *route) EXPECT_EQ(step.MapX, 30);
}

TEST_F(SampleMapsTest, EachSegmentHasAMinimapOneSixteenthOfItsSize) {
    const auto sketches = BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(
        AssetBundleGroupName::PublicMinimapStage, "Minimap_Stage1");
    for (const MAPDATA& map : maps->GetMAPDataList(1))
        for (int segment = 0; segment < map.Map_Count; segment++) {
            const SpriteDefinition* sketch = sketches->Find(Format("1-{0}-{1}", map.Group, segment));
            ASSERT_TRUE(sketch) << map.Name;
            EXPECT_EQ(sketch->size * 16, Vector2(map.Map_Width_Size, map.Map_Height_Size));
        }
}

} // namespace
