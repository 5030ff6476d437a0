#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/world/grid/CommonUtilGround.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "tests/game/world/MapWorld.h"

namespace {

class StageTest : public MapWorld {
protected:
    static void Change(const std::string& query) { OrvaneDB::Instance().TileDB()->ExecQuery(query); }
    Ref<SceneObject> Part(const char* path) const { return world->Object().Find(path); }
    Vector2 CameraPlace() const { return camera->Object().Position().XY(); }
    Vector2 HalfView() const { return camera->tkCamera->GetLandscapeExtents() / 2; }
};

#define EXPECT_AT(point, ...) EXPECT_LT(((point)-Vector2{__VA_ARGS__}).Length(), 0.01f) << (point).x << " " << (point).y

TEST_F(StageTest, TilesArePlacedByTheirCornerSegmentAndOrder) {
    Change("DELETE FROM 'StageFOM_1-3'");
    // A rock of 70 x 44; then the same without a type, with an unknown set and with an unknown id; then mirrored.
    Change("INSERT INTO 'StageFOM_1-3' VALUES (1,1,33,0,100,200,1,1,33), (1,1,33,0,0,0,1,1,0), (1,1,33,0,0,0,1,1,49),"
           "(1,1,999,0,0,0,1,1,33), (1,1,33,0,100,200,-1,1,33), (0,2,33,0,0,0,1,1,33), (0,0,40,0,0,0,1,1,2)");
    Enter(103);
    const auto back = Part("MAP_BACKTILE");
    ASSERT_EQ(back->ChildCount(), 2);
    EXPECT_AT(back->Child(0)->Position().XY(), 33.35f, -2.22f);
    EXPECT_AT(back->Child(1)->Position().XY(), 33.35f, -2.22f);
    EXPECT_FLOAT_EQ(back->Child(1)->Position().z, -2.002f);
    EXPECT_FLOAT_EQ(Part("MAP_FORTILE/33")->Position().z, -7);
    EXPECT_LT(Part("MAP_FORGROUND/beams")->Position().z, -8);
    const auto grass = Part("MAP_ANITILE/40")->Get<Kit2dSprite>();
    const int frame = grass->SpriteId();
    Frames(18);
    EXPECT_NE(grass->SpriteId(), frame);
}

TEST_F(StageTest, ThemeTintsEverythingAndAFilterIsAddedToIt) {
    Enter(201);
    const auto sprites = world->Object().GetAllInChildren<Kit2dSprite>();
    world->mapGen->SetColorFilter({0.5f, 1, 1, 1});
    EXPECT_FLOAT_EQ(sprites.front()->Color().r, 0.4f);
    world->mapGen->RestoreColorFilterToOverlayColor();
    EXPECT_FLOAT_EQ(sprites.back()->Color().r, 0.8f);
}

TEST_F(StageTest, PicturesRepeatFollowTheCameraAndDrift) {
    Change("UPDATE 'StageBGI_1-2' SET fX = 0, fDX = 0, fRotateStepX = 1200 WHERE BGFileName = 'hedges.png'");
    Change("UPDATE 'StageBGI_1-2' SET BGFileName = 'hills' WHERE BGFileName = 'hills.png'");
    Enter(102);
    EXPECT_EQ(Part("MAP_BACKGROUND/hedges")->ChildCount(), 3);
    EXPECT_FALSE(Part("MAP_BACKGROUND/hills"));

    const auto mountains = Part("MAP_BACKGROUND/mountains");
    StandAt(0, 0);
    EXPECT_AT(mountains->Position().XY(), -2.56f, -2.42f);
    StandAt(2880, 0);
    EXPECT_AT(mountains->Position().XY(), -2.56f + 0.85f * (28.8f - 12.8f), -2.42f);
    EXPECT_GT(mountains->Position().x + mountains->Get<Kit2dSprite>()->GetBounds().Size().x, 28.8f);

    const auto clouds = Part("MAP_BACKGROUND/clouds");
    const float start = clouds->LocalPosition().x;
    Frames(75);
    EXPECT_NEAR(clouds->LocalPosition().x - start, -10.24f / 100, 0.002f);
}

TEST_F(StageTest, TheCameraFollowsInsideTheMap) {
    Enter(103);
    StandAt(-500, -500);
    EXPECT_AT(CameraPlace(), HalfView().x, -HalfView().y);
    StandAt(9000, 9000);
    EXPECT_AT(CameraPlace(), 64 - HalfView().x, HalfView().y - 9.6f);
    camera->tkCamera->SetZoomFactor(2);
    Frames(2);
    EXPECT_AT(CameraPlace(), 64 - HalfView().x / 2, HalfView().y / 2 - 9.6f);

    MAPDATA small = *world->CurCurMapData();
    small.Map_Width_Size = 1600;
    camera->SetStageMapBatcher(world->mapGen, small, {});
    EXPECT_NEAR(camera->GetMapSizeVec2().x, 16 - HalfView().x, 0.01f);
}

TEST_F(StageTest, CameraMoveReportsItsEndOnceAndReturnsTheCamera) {
    Enter(102);
    StandAt(1000, 500);
    const auto sight = SceneObject::Create("Sight");
    sight->SetPosition({20, -5, 0});
    int arrivals = 0;
    camera->onReachedToDest.Add({}, [&] { arrivals++; });
    camera->StartCameraWork(sight, {-1, 0, 0});
    Frames(5);
    EXPECT_THAT(CameraPlace().x, testing::AllOf(testing::Gt(11), testing::Lt(16)));
    EXPECT_EQ(arrivals, 0);
    Frames(100);
    EXPECT_AT(CameraPlace(), 19, -5);
    EXPECT_EQ(arrivals, 1);
    camera->StopCameraWork();
    Frames(100);
    EXPECT_AT(CameraPlace(), 10, -4);
}

TEST_F(StageTest, OffScreenTilesCostNothing) {
    const auto lookedAt = [&] {
        Enter(103);
        StandAt(600, 800);
        Screen::Open({"stage", 214, 120, false});
        Frames(80);
        Screen::Close();
        return drawStats.renderersLookedAt;
    };
    const int plain = lookedAt();
    for (int copy = 1; copy < 10; copy++)
        Change(Format("INSERT INTO 'StageFOM_1-3' SELECT 1, LayerIndex, TileID, 0, XPos + {0}, YPos, XScale, YScale, "
                      "Type FROM 'StageFOM_1-3' WHERE StageNumber = 0 AND Type % 16 = 1", copy * 3200));
    EXPECT_GT(plain, 50);
    EXPECT_LE(lookedAt(), plain * 1.2);
}

TEST_F(StageTest, GroundIsFoundBelowAnAreaOnItsLayer) {
    Enter(102);
    const auto ground = [](float x, float y, int layer) {
        return CommonUtil::GetNearestGround(x, {0, y, 1, 1}, layer);
    };
    EXPECT_NEAR(ground(9, -1, 0), -3.52f, 0.001f); // the highest platform
    EXPECT_NEAR(ground(9, -1, 1), -6.4f, 0.001f);
    EXPECT_NEAR(ground(1, -1, 1), -8, 0.001f);          // no platform on this layer here
    EXPECT_NEAR(ground(18.64f, -7, 0), -7.96f, 0.001f); // a quarter of the way up the slope's first tile
    world->atrData.Set(1, 50, static_cast<int>(TILEATR::HighLand));
    EXPECT_NEAR(ground(-3, -1, 0), -8, 0.001f) << "left of the map, its first column counts";
    EXPECT_EQ(ground(9, -20, 0), -19);
    EXPECT_EQ(CommonUtil::GetNearestGroundLine(0.32f, 0.16f, 90, 60, world->atrData, world->atrLineData, 9, {0, -6}),
              world->atrLineData(24, 40));
    EXPECT_EQ(CommonUtil::GetNearestGround_mapY(0.32f, 0.16f, 90, 60, world->atrData, 9, {0, -9}), 59);
    EXPECT_FALSE(CommonUtil::CheckSpawnXY(0.32f, 0.16f, 90, 60, 0.1f, {0, -6}));
}

} // namespace
