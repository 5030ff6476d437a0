/*
 * Checks the tools for maps and furniture: a painted minimap, groups of furniture tiles and the
 * lists read from map tables. The minimap is compared pixel by pixel, the furniture through the
 * text that the tool shows for its groups. Simulator and creator read the same rows but treat
 * broken ones differently, so each case states a result for both. The furniture test loads the
 * sample map again at the end, for its closing picture.
 */
#include "devtools/bench/Overlay.h"
#include "devtools/furniture/OrvaneFurnitureBatchSimulator.h"
#include "devtools/furniture/OrvaneFurnitureCreator.h"
#include "devtools/maps/MiniMapGenerator.h"
#include "devtools/maps/RelativeGUIPosition.h"
#include "devtools/samples/SampleDatabase.h"
#include "sample/files/TextTable.h"
#include "tests/devtools/ToolTest.h"

namespace {

TEST_F(StageTool, minimap) {
    auto& test = The<MiniMapGenerator>();
    Wait(0.1);
    const auto map = test.Paint();
    const Color32 black{0, 0, 0}, clear{0, 0, 0, 0}, ground{0x8a, 0x56, 0x32}, tree{0x58, 0xb0, 0x60};
    EXPECT_EQ(map.At(0, 5), black);
    EXPECT_EQ(map.At(5, 1), ground);
    // The lone tree at (26, 3) is drawn two pixels to the left as well. The pixels right of it are cleared again.
    EXPECT_EQ(map.At(24, 3), tree);
    EXPECT_EQ(map.At(26, 3), tree);
    EXPECT_EQ(map.At(27, 3), clear);
    EXPECT_EQ(map.At(26, 4), clear);

    std::string log;
    // The receiver writes to a local string, so it is removed before that string goes out of
    // scope.
    PlatformLog::SetReceiver([&](LogKind, std::string_view line) { log += line; });
    TapAt({313, 173});
    Wait(0.1); // a tap in the second camera's view
    PlatformLog::SetReceiver({});
    EXPECT_THAT(log, testing::HasSubstr("pressed"));

    // Shows the map's part of a larger picture on the screen.
    ::Picture raw(64, 256);
    // This pixel marks the row where the map's part of the picture begins. For a map 100 tiles
    // high that is row 155, and it must become row 0 of the overlay.
    raw.At(3, 255 - test.map->height) = ground;
    const auto placed = SceneObject::Create("placed")->Add<RelativeGUIPosition>();
    placed->relativeX = 0.5f;
    placed->relativeY = 0.25f;
    placed->mapData = test.map;
    placed->rawMiniMap = std::make_shared<Texture>(raw);
    Wait(0.1);
    const auto width = static_cast<float>(2 * test.map->width), height = static_cast<float>(test.map->height);
    // The screen is 1280 by 720, so the relative position 0.5 and 0.25 becomes 640 and 180. A tile
    // is two pixels wide and one high, hence the doubled width.
    EXPECT_EQ(placed->pixelInset, (Rect{640, 180, width, height}));
    EXPECT_EQ(placed->overlay->Pixels().At(3, 0), ground);
}

TEST_F(StageTool, furniture) {
    // Makes sure that there are boxes at first, or the count of 0 below would prove nothing.
    EXPECT_GT(Overlay::Instance()->BoxCount(), 100u);
    for (int i = 0; i < 6; i++) Tap("layer/Next"); // through all layers, from the walls to the ceiling and beyond
    Wait(0.1);
    EXPECT_EQ(Read("layer/Next"), "None");
    EXPECT_EQ(Overlay::Instance()->BoxCount(), 0u);
    Tap("layer/Next");
    Tap("layer/Next");
    Tap("Refresh");
    EXPECT_EQ(Read("groups"), "simulator: 10, 60-61-62, 80-81, 82 creator: 60-61-62, 82-81, 10");
    const auto simulator = OrvaneFurnitureBatchSimulator::Instance();
    const int children = simulator->Object().ChildCount();
    simulator->Init(SampleDatabase::MapDatabase());
    EXPECT_EQ(simulator->Object().ChildCount(), children); // a second Init adds nothing
    simulator->Clear();

    // Footprints with missing targets, cycles or duplicate ids.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"", "none", "none"},
        {"3|5\n5|0\n9|0", "3-5, 9", "3-5, 9"},
        {"7|0\n7|0", "7", "7, 7"},
        {"1|2\n4|2\n2|0", "1-2, 4", "1-2"},
        {"6|7\n7|6", "6-7", "none"},
        {"5|99", "5", "none"},
        {"2|1\n1|0\n1|2", "1, 2", "2-1"},
    };
    // The rows are pairs of an id and the id that follows it, where 0 ends a group: 3|5 and 5|0
    // give 3-5. If 1 and 4 both lead to 2, the simulator keeps 4 as a group of its own and the
    // creator drops it. For the cycle of 6 and 7 the simulator stops after one round, while the
    // creator makes no group.
    for (const auto& [rows, simulated, created] : cases) {
        const auto db = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "furniture");
        TextTable::Add(*db, "FurnitureATR", std::string("id | next_atr_id\n---\n") + rows);
        // The other two tables stay empty but are present in the data base that both tools get.
        TextTable::Add(*db, "FurnitureAppearanceData", "id\n---\n");
        TextTable::Add(*db, "FurnitureResourceData", "id\n---\n");
        simulator->Init(db);
        OrvaneFurnitureCreator::Instance()->Init(db);
        Tap("Refresh");
        EXPECT_EQ(Read("groups"), Format("simulator: {0} creator: {1}", simulated, created)) << rows;
    }
    simulator->Init(SampleDatabase::MapDatabase());
    OrvaneFurnitureCreator::Instance()->Init(SampleDatabase::MapDatabase());
    Tap("Refresh");

    const auto second = SceneObject::Create("second")->Add<OrvaneFurnitureCreator>();
    // There can be one creator at a time. Init refuses the second and removes it, which leaves the
    // reference empty.
    EXPECT_FALSE(second->Init(SampleDatabase::MapDatabase()));
    EXPECT_FALSE(second);
}

TEST_F(StageTool, tables) {
    Tap("LoadDataSet");
    EXPECT_EQ(Read("list"), "WORLD_MAP_GROUP: 1 3 EVENTPORTAL: 11 12 MapInfoData: 1 2 MOBARRANGE: 3 1 NpcData: 2 1 "
                            "NpcTalkData: 20 10 11 MAPEVENT: 2 3");
}

} // namespace
