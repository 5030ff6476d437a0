#include "ground/data/tables/maps/TileNameDataManager.h"
#include "tests/game/world/MapWorld.h"

namespace {

using testing::ElementsAre;
using enum eMAPEVENTType;

class MapTablesTest : public MapWorld {
protected:
    /// The maps on the route; -1 if there is no route.
    std::vector<int> RouteTo(int from, std::shared_ptr<MapNodeLeap> wanted) {
        std::vector<int> passed;
        maps->FindPathMapNode(from, wanted, [&](bool found, const MapDataManager::Route& route) {
            if (!found) passed.push_back(-1);
            for (const auto& leap : route) passed.push_back(leap->MapIndex);
        });
        EXPECT_TRUE(passed.empty());
        Frames(1);
        return passed;
    }
};

TEST_F(MapTablesTest, RoutesPassTheFewestPortals) {
    using std::make_shared;
    EXPECT_THAT(RouteTo(103, make_shared<MapNodeEventLeap>(0, NPC, 7001)), ElementsAre(103, 102, 101));
    EXPECT_THAT(RouteTo(103, make_shared<MapNodeEventLeap>(0, NPC, 7001, 102)), ElementsAre(-1));
    EXPECT_THAT(RouteTo(101, make_shared<MapNodeEventLeap>(0, PORTAL, 21)), ElementsAre(101, 102));
    EXPECT_THAT(RouteTo(101, make_shared<MapNodeMobLeap>(0, -1)), ElementsAre(101, 102));
    EXPECT_THAT(RouteTo(101, make_shared<MapNodeMobLeap>(103, 5002)), ElementsAre(101, 102, 103));
    // this monster isn't on any map
    EXPECT_THAT(RouteTo(101, make_shared<MapNodeMobLeap>(0, 810000101)), ElementsAre(-1));
    EXPECT_THAT(RouteTo(101, make_shared<MapNodeXYLeap>(103, 5, 5, 0)), ElementsAre(101, 102, 103));
    EXPECT_THAT(RouteTo(101, make_shared<MapNodeXYLeap>(103)), ElementsAre(101, 102));
    EXPECT_THAT(RouteTo(103, make_shared<MapNodeXYLeap>(103)), ElementsAre(103));
}

TEST_F(MapTablesTest, OnlyGroupsWithALeaderBelongToAChapter) {
    OrvaneDB::Instance().GameDB()->ExecQuery(
        "UPDATE WORLD_MAP_GROUP SET World_Stage = 7 WHERE Map_Group = 3 AND Field_Icon = 0");
    maps->ReadData(OrvaneDB::Instance());
    ASSERT_EQ(maps->worldMapChapterList.size(), 1u);
    EXPECT_EQ(maps->GetWorldMapChapterByMapIndex(102), &maps->worldMapChapterList[0]);
    EXPECT_EQ(maps->GetWorldMapGroupByMapIndex(103), maps->GetWorldMapGroupByNumber(7));
    EXPECT_FALSE(maps->GetWorldMapChapterByMapIndex(103) || maps->GetWorldMapChapterByMapIndex(201));
    EXPECT_FALSE(world->GetPlayerGroupData());
    world->SetMapData(maps->GetMAPData(1, 2));
    EXPECT_EQ(world->GetPlayerGroupData()->m_strName, "Willow Meadow");
}

TEST_F(MapTablesTest, HuntingGroundsDependOnTheLevel) {
    const MAPDATA *meadow = maps->GetMAPData(1, 2), *glade = maps->GetMAPData(1, 7), *woods = maps->GetMAPData(1, 3);
    EXPECT_THAT(maps->GetMAPDataRecommendationList(10), ElementsAre(meadow, woods, glade));
    EXPECT_THAT(maps->GetMAPDataRecommendationList(11), ElementsAre(woods));
    EXPECT_EQ(maps->TryGetRecommendationPair(woods), std::pair(4, 20));
    EXPECT_FALSE(maps->TryGetRecommendationPair(maps->GetMAPData(1, 1)));
}

TEST_F(MapTablesTest, MapWithoutAttributesIsMarkedAsMissing) {
    OrvaneDB::Instance().TileDB()->ExecQuery("DROP TABLE 'StageATR_1-2'");
    TileNameDataManager::Instance()->Load(OrvaneDB::Instance());
    EXPECT_TRUE(maps->GetMAPData(1, 1)->isExistMapRes());
    EXPECT_FALSE(maps->GetMAPData(1, 2)->isExistMapRes());
}

} // namespace
