#include "engine/Scene.h"
#include "engine/Tween.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/UIInputManager.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "tests/game/world/MapWorld.h"
#include "user/house/UserHouseData.h"

#include <set>

namespace {

using testing::ElementsAre, testing::EndsWith;

class MapChangeTest : public MapWorld {
protected:
    static Ref<MapLoadingScreen> Page() { return GameSceneManager::Instance()->mapLoadingPageScreen; }
    MapChangeTest() {
        GameSceneManager::Instance();
        Frames(5);
    }
    void ExpectUsable() {
        EXPECT_TRUE(world->loaded);
        EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
        EXPECT_FALSE(Page()->Object().ActiveSelf());
    }
    size_t Sprites() const { return world->Object().GetAllInChildren<Kit2dSprite>().size(); }
};

TEST_F(MapChangeTest, SubscribersRunOnePerFrameInOrderBehindTheLoadingScreen) {
    Enter(101);
    std::vector<std::string> calls;
    int lastFrame = 0;
    const auto note = [&](std::string name) {
        return [&, name] {
            EXPECT_GT(Clock::FrameCount(), std::exchange(lastFrame, Clock::FrameCount()));
            EXPECT_TRUE(Page()->Object().ActiveSelf() && !UIInputManager::Instance()->isEnabled);
            calls.push_back(Format("{0} {1}", name, world->mapWidth));
        };
    };
    const auto leaver = SceneObject::Create("Leaver");
    world->OnStartMapChange.Add({}, note("start"));
    world->OnCompletedMapChange.Add({}, [&] {
        world->OnStartGame.Add({}, note("late"));
        DestroyNow(leaver);
    });
    world->OnCompletedMapChange.Add(leaver.Life(), note("gone"));
    world->OnCompletedMapChange.Add({}, [] { throw ArgumentError("a bad subscriber"); });
    world->OnCompletedMapChange.Add({}, note("completed"));
    world->OnProcessAfterMapChangeComplete.Add({}, note("after"));
    ExpectError("a bad subscriber");
    Enter(102);
    EXPECT_THAT(calls, ElementsAre("start 64", "completed 90", "after 90", "late 90"));
    EXPECT_EQ(world->PreMapData()->MapIndex, 101);
    ExpectUsable();
}

TEST_F(MapChangeTest, RestartAtAnyFrameLeavesOnlyTheNewMap) {
    Enter(201);
    const size_t cellar = Sprites();
    for (int frames = 0; frames < 45; frames += 2) {
        Begin(101);
        Frames(frames);
        Enter(201);
        ASSERT_EQ(Sprites(), cellar) << frames;
        ExpectUsable();
    }
}

TEST_F(MapChangeTest, MapWithoutTablesLeavesAnEmptyButUsableScreen) {
    Enter(101);
    MAPDATA lost = *maps->GetMAPDataByMapIndex(102);
    lost.map_resource = 909;
    for (const char* part : {"StageATR_9-9", "StageFOM_9-9", "StageBGI_9-9", "StagePAL_", "STAGE9TERRAIN_"})
        ExpectError(part);
    world->SetMapData(&lost);
    world->ProcessStartGame();
    Finish();
    ExpectUsable();
    EXPECT_EQ(Sprites(), 0u);
    EXPECT_TRUE(world->TileAt(10, 50).IsAir());
    world->ClearMapData();
}

TEST_F(MapChangeTest, FiftyMapChangesLeaveNoMoreObjectsThanTwo) {
    std::vector<std::weak_ptr<Texture>> seen;
    const auto afterChanges = [&](int count) {
        for (int i = 0; i < count; i++) {
            Enter(i % 2 ? 201 : 101);
            for (const auto& sprite : world->Object().GetAllInChildren<Kit2dSprite>())
                if (const auto texture = sprite->Collection()->material->MainTexture();
                    seen.empty() || seen.back().lock() != texture)
                    seen.push_back(texture);
        }
        Frames(2);
        std::set<Texture*> alive;
        for (const auto& each : seen) alive.insert(each.lock().get());
        return std::vector<size_t>{Scene::All(true).size(), alive.size(), static_cast<size_t>(Tweens::Count()),
                                   Kit2dCamera::OfUI()->OnScreenExtentsChange.Count(),
                                   camera->tkCamera->OnScreenExtentsChange.Count(), world->OnStartMapChange.Count()};
    };
    const auto early = afterChanges(2);
    EXPECT_EQ(afterChanges(48), early);
}

TEST_F(MapChangeTest, StageIsRemovedOnlyTogetherWithTheOwnCharacter) {
    Enter(101);
    for (const bool all : {false, true}) {
        world->DeleteGameWorld(all);
        Frames(3);
        EXPECT_EQ(Sprites() == 0, all);
    }
}

TEST_F(MapChangeTest, HouseDoorLeadsBackEvenFromAnotherHouse) {
    Enter(102);
    const auto house = std::make_shared<UserHouseData>(UserHouseData{{32, 40}, 2});
    for (int visit = 0; visit < 2; visit++) {
        EXPECT_EQ(world->SetMapData(maps->GetMAPData(500, 1), *house)->Map_Width_Size, 1280);
        world->ProcessStartGame(house, nullptr);
        Finish();
        EXPECT_EQ(maps->GetMapNodeTree(50001)->GetMapNextLeap(4277)->NextMapIndex, 102);
    }
    EXPECT_EQ(world->mapGen->OnHouseSizeChanged.Count(), 1u);
    ExpectUsable();
}

TEST_F(MapChangeTest, LoadingScreenShowsProgressAndATipOrOnlyABlind) {
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
    Frames(2);
    std::vector<bool> changes;
    const int listener = MapLoadingScreen::OnLoadingScreenChanged().Add({}, [&](bool on) { changes.push_back(on); });
    int failures = 0;
    ExpectError("it fails");
    MapLoadingScreen::OnLoadingScreenChanged().Add({}, [&](bool) {
        failures++;
        throw std::runtime_error("it fails");
    });
    Page()->Show(true);
    Page()->SetProgressText(".", 4, 20);
    Page()->SetProgress("..", 13, 20);
    Page()->Show(true);
    const auto counts = Page()->Object().Find("m_Progress/Counts")->Get<CustomTextMesh>();
    EXPECT_EQ(counts->Text(), "20%. [4/20].. [13/20]");
    EXPECT_EQ(Read("percent"), "65%");
    Page()->SetProgressText("..", 2, 3);
    EXPECT_EQ(counts->Text(), "66%.. [2/3]");
    EXPECT_EQ(Read("percent"), "66%");
    EXPECT_THAT(Read("loadingText"), EndsWith("."));
    Picture("world_loading");

    NetworkManager::Instance()->isReconnnecting = true;
    Begin(101);
    EXPECT_TRUE(Page()->Object().Find("blind")->ActiveSelf());
    EXPECT_FALSE(Page()->Object().Find("m_Progress")->ActiveSelf());
    Picture("world_reconnecting");
    Finish();
    EXPECT_FALSE(NetworkManager::Instance()->isReconnnecting);
    EXPECT_THAT(changes, ElementsAre(true, false));
    EXPECT_EQ(failures, 1);
    MapLoadingScreen::OnLoadingScreenChanged().Remove(listener);
}

} // namespace
