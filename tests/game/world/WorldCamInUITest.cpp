#include "engine/draw/Camera.h"
#include "game/field/GameWorldCamInUI.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "tests/game/world/MapWorld.h"

class WorldCamInUITest : public MapWorld {
protected:
    WorldCamInUITest() {
        UseScreen(1280, 720);
        Enter(101);
        StandAt(1000, 600);
        inset->worldCamera = lens;
        inset->targetPos = {-Kit2dCamera::OfUI()->MainUIExtents().width / 4, 0, 0};
    }
    void Open() {
        inset->Init();
        inset->followCharacter = walker;
    }
    float Zoom() const { return lens->Projection()[0][0] / camera->tkCamera->ScreenCamera()->Projection()[0][0]; }

    Ref<GameWorldCamInUI> inset = SceneObject::Create("Window")->Add<GameWorldCamInUI>();
    Ref<Camera> lens = SceneObject::Create("Lens")->Add<Camera>();
};

TEST_F(WorldCamInUITest, ClosesUpThenFollowsInsideTheMap) {
    int ended = 0;
    Open();
    inset->StartCameraDramatic([&] { ended++; });
    Frames(4);
    EXPECT_THAT(Zoom(), testing::AllOf(testing::Gt(1), testing::Lt(1.9)));
    EXPECT_EQ(ended, 0);
    Frames(50);
    EXPECT_EQ(ended, 1);
    EXPECT_FLOAT_EQ(Zoom(), 2);

    StandAt(1200, 600);
    EXPECT_NEAR(lens->WorldToScreen(walker->Position()).x, 320, 1);
    for (const int side : {10, 2030}) {
        StandAt(side, 10);
        EXPECT_NEAR(lens->WorldToScreen(walker->Position()).x, 320, 125) << "next to the lists in the window";
        EXPECT_NEAR(lens->WorldToScreen({}).y, 720, 1); // the view ends at the top of the map
    }
}

TEST_F(WorldCamInUITest, SkippedOrHiddenCloseUpNeverCallsBack) {
    Open();
    const size_t subscribers = world->OnCompletedMapChange.Count();
    inset->StartCameraDramatic([] { ADD_FAILURE(); });
    Frames(2);
    Open();
    inset->ForceCamera();
    EXPECT_FLOAT_EQ(Zoom(), 2);
    EXPECT_EQ(world->OnCompletedMapChange.Count(), subscribers);
    inset->StartCameraDramatic([] { ADD_FAILURE(); });
    Frames(2);
    inset->Object().SetActive(false); // the player has left the window
    Frames(60);
    inset->StartCameraDramatic([] { ADD_FAILURE(); });
    Frames(60);
}
