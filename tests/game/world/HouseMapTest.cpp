#include "engine/sprites/Kit2dSprite.h"
#include "game/world/grid/HouseGrid.h"
#include "tests/game/world/MapWorld.h"
#include "user/house/UserHouseData.h"

TEST(HouseGridTest, FloorsLaddersAndWalls) {
    struct Cell {
        int x, y, value;
    };
    const std::pair<std::vector<int>, std::vector<Cell>> houses[] = {
        {{40}, {{1, 90, 3}, {38, 91, 15}, {0, 90, 5}, {39, 0, 4}, {39, 100, 0}, {12, 70, 0}, {38, 80, 0}}},
        // A veranda with a door below its wall.
        {{48, 40}, {{46, 58, 3}, {12, 58, 3}, {12, 59, 13}, {12, 90, 13}, {11, 90, 0}, {13, 91, 1}, {12, 92, 15},
                    {38, 51, 4}, {39, 32, 5}, {39, 31, 0}, {38, 52, 11}, {39, 52, 11}, {39, 55, 0}}},
        {{40, 48}, {{38, 98, 4}, {39, 68, 5}, {39, 67, 0}, {39, 99, 11}, {41, 90, 0}, {46, 58, 3}, {46, 50, 0}}},
        {{40, 40, 40, 40}, {{5, 26, 3}, {12, 27, 13}, {12, 59, 1}, {12, 60, 13}, {11, 60, 15}, {12, 10, 0}}},
    };
    for (const auto& [widths, cells] : houses) {
        const ATRGrid grid = HouseGrid::OfBuilding({widths, static_cast<int>(widths.size())});
        EXPECT_EQ(grid.Columns(), std::ranges::max(widths) + 1);
        for (const auto [x, y, value] : cells)
            EXPECT_EQ(grid(x, y), value) << x << ", " << y << " of " << testing::PrintToString(widths);
    }
    EXPECT_EQ(HouseGrid::OfBuilding({{40}, 3})(5, 58), 0) << "there are more floors than widths";
}

class HouseMapTest : public MapWorld {
protected:
    std::shared_ptr<UserHouseData> house = std::make_shared<UserHouseData>(UserHouseData{{56, 40}, 2});
    Ref<OrvaneOnline_StageBatcher> stage = world->mapGen;

    HouseMapTest() {
        UseScreen(1280, 720);
        world->SetMapData(maps->GetMAPData(500, 1), *house);
        world->ProcessStartGame(house, nullptr);
        Finish();
    }
    Ref<Kit2dSprite> Part(const std::string& path) {
        const auto object = stage->Object().Find("MAP_BACKTILE/" + path);
        return object ? object->Get<Kit2dSprite>() : nullptr;
    }
};

TEST_F(HouseMapTest, HouseIsShownWithItsSkinAndBackground) {
    StandAt(256, 1456);
    Picture("house");
    StandAt(1400, 944);
    Picture("house_veranda");
    EXPECT_EQ(Part("Floor 2/베란다 바닥")->Dimensions().x, 16 * 32);

    const auto backgrounds = [&] { return stage->Object().Find("MAP_BACKGROUND")->ChildCount(); };
    stage->ChangeBackgroundTheme(77);
    stage->ChangeHouseSkin(77);
    EXPECT_EQ(backgrounds(), 4);
    stage->SetDarkenEffectEnabled(true);
    stage->ChangeBackgroundTheme(1);
    stage->ChangeHouseSkin(1);
    EXPECT_EQ(backgrounds(), 2);
    EXPECT_EQ(Part("Floor 1/벽")->SpriteName(), "wall_mint");
    EXPECT_EQ(Part("Floor 1/벽")->Color().r, 0.5f);
    EXPECT_EQ(Part("Floor 1/왼쪽 벽")->Color().r, 1);
    Frames(2);
    Picture("house_dark");

    Enter(101);
    EXPECT_FALSE(Part("Floor 1/벽"));
}

TEST_F(HouseMapTest, FurnitureAndNewFloorsReachTheMapsGrid) {
    const MovementATRInfo furniture{{{7, 5, 22}, {7, 900, 3}, {7, -1, INT_MAX}}, {{7, 5, 3}}};
    stage->ApplyMovementATR(furniture);
    EXPECT_EQ(world->atrData(5, 39), 7);
    EXPECT_EQ(world->atrData(5, 90), 7);
    stage->ApplyMovementATR({});
    EXPECT_EQ(world->atrData(5, 90), 3);

    const float reach = camera->GetMapSizeVec2().x;
    house->floorWidth[0] += 8;
    stage->ExpandFloorWidth(0, furniture);
    EXPECT_EQ(world->atrData(60, 90), 3);
    EXPECT_EQ(world->atrData(5, 39), 7);
    EXPECT_NEAR(camera->GetMapSizeVec2().x - reach, 2.56, 0.001);
    EXPECT_EQ(Part("Floor 2/베란다 바닥")->Dimensions().x, 24 * 32);

    house->floorWidth.push_back(40);
    house->floors++;
    stage->ExpandFloor({});
    EXPECT_EQ(world->atrData(5, 26), 3);
    EXPECT_TRUE(Part("Floor 3/옥상") && !Part("Floor 2/옥상"));
}
