#include "ground/ui/scenes/GameSceneManager.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/net/GSObject.h"
#include "game/character/player/UIInputManager.h"
#include "game/field/GameScene_PlayGame.h"
#include "game/pets/PetManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

struct FailingScene : GameScene_Base {
    void Init() override { throw std::runtime_error("no"); }
};
COMPONENT(FailingScene);

class GameSceneManagerTest : public testing::Test {
protected:
    explicit GameSceneManagerTest(const std::string& assets = {}) {
        Clock::Hold();
        if (!assets.empty()) {
            AppFolders::Set(assets);
            for (const char* lacking : {"no ProjectSettings", " DefaultConfig/", "no text ", "no template"})
                AllowError(lacking);
        }
        NetworkManager::Instance(); // the manager opens the title when it starts
        Frames(8);
        scenes->OnStartSceneChange.Add(nullptr, [this](const GameScene* scene) {
            log += "start " + std::string(scene->ResName) + (scenes->CurScene() == scene ? "" : " from another") + "; ";
        });
        scenes->OnEndSceneChange.Add(
            nullptr, [this](const GameScene* scene) { log += "end " + std::string(scene->ResName) + "; "; });
    }
    void Frames(int count = 5) {
        for (int i = 0; i < count; i++) {
            Clock::Advance(0.02);
            engine.Frame();
        }
    }
    void Load(const GameScene* scene, bool force = false) {
        scenes->LoadScene(
            scene, [this] { log += UIInputManager::Instance()->isEnabled ? "process; " : "process without input; "; },
            force);
    }
    static size_t SceneObjects() { return Scene::FindAll<::GameScene_Base>(true).size(); }

    Engine engine;
    const Ref<GameSceneManager> scenes = GameSceneManager::Instance();
    std::string log;
};

TEST_F(GameSceneManagerTest, EverySceneCanBeShown) {
    AllowError("Data check: no connection");
    AllowError("CharSelectUI"); // there is no server and no bundle
    for (const GameScene& scene : GameScene::Rows()) {
        SCOPED_TRACE(scene.ResName);
        Load(&scene);
        Frames();
        ASSERT_TRUE(scenes->GameScene_Base);
        EXPECT_EQ(scenes->BaseScene->Parent(), &scenes->Object());
        EXPECT_EQ(GameScene_Base::Current()->RootUI, scenes->RootUI);
        EXPECT_EQ(SceneObjects(), 1u);
        EXPECT_FALSE(scenes->SceneChanging);
        EXPECT_EQ(PetManager::showPet(), scene.ShowPet);
    }
    Load(GameScene::Field);
    Frames();
    EXPECT_TRUE(As<GameScene_PlayGame>(scenes->GameScene_Base));
}

TEST_F(GameSceneManagerTest, SceneChangeRunsStepByStep) {
    Load(GameScene::Login);
    Frames();
    const auto login = scenes->BaseScene;
    log.clear();

    Load(GameScene::Tutorial);
    EXPECT_TRUE(scenes->SceneChanging);
    EXPECT_FALSE(UIInputManager::Instance()->isEnabled);
    EXPECT_EQ(scenes->CurScene(), GameScene::Tutorial);
    EXPECT_EQ(scenes->PreScene(), GameScene::Login);
    EXPECT_TRUE(login);
    Frames(1);
    EXPECT_FALSE(login);
    EXPECT_TRUE(scenes->SceneChanging);
    Frames();
    EXPECT_FALSE(scenes->SceneChanging);
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    EXPECT_EQ(log, "start Scenes/TutorialScene from another; end Scenes/TutorialScene; process without input; ");
}

TEST_F(GameSceneManagerTest, CurrentSceneStaysUnlessAReloadIsForced) {
    Load(GameScene::Login);
    Frames();
    const auto login = scenes->BaseScene;
    log.clear();
    Load(GameScene::Login);
    EXPECT_EQ(log, "process; ");
    Frames();
    EXPECT_TRUE(login);
    log.clear();
    Load(GameScene::Login, true);
    Frames();
    EXPECT_FALSE(login);
    EXPECT_TRUE(scenes->BaseScene);
    EXPECT_EQ(log, "start Scenes/LoginScene; end Scenes/LoginScene; process without input; ");
}

TEST_F(GameSceneManagerTest, OverlappingSwitchesLeaveOneScene) {
    Load(GameScene::Tutorial);
    Frames(1);
    Load(GameScene::Field);
    Frames();
    EXPECT_EQ(SceneObjects(), 1u);
    EXPECT_TRUE(As<GameScene_PlayGame>(scenes->GameScene_Base));
}

TEST_F(GameSceneManagerTest, LoadingPageIsHiddenAndMovesDuringASwitch) {
    const auto page = scenes->mapLoadingPageScreen;
    ASSERT_TRUE(page);
    EXPECT_FALSE(page->Object().ActiveSelf());
    EXPECT_EQ(page->Object().Parent(), scenes->RootUI);
    Load(GameScene::Tutorial);
    EXPECT_EQ(page->Object().LocalPosition().z, -690);
    Frames();
    EXPECT_EQ(page->Object().LocalPosition().z, -95);
    page->Show(true);
    scenes->ClearScene();
    Frames(1);
    EXPECT_FALSE(page->Object().ActiveSelf());
    EXPECT_FALSE(scenes->BaseScene);
    EXPECT_EQ(SceneObjects(), 0u);
}

/// Only some of the scenes exist.
class BrokenScenes : public GameSceneManagerTest {
protected:
    explicit BrokenScenes(const char* title = "LoginScene") : GameSceneManagerTest(Scenes(title)) {
        AllowError("Load Error!!"); // the folder contains no windows either
    }
    ~BrokenScenes() override { std::filesystem::remove_all(folder); }

private:
    static std::string Scenes(const std::string& title) {
        std::filesystem::create_directories(folder + "/Scenes");
        WriteFile(folder + "/Scenes/" + title + ".json", R"({"GameScene_Base": {}})");
        WriteFile(folder + "/Scenes/LobbyScene.json", "{}"); // without a scene component
        WriteFile(folder + "/Scenes/HouseScene.json", R"({"FailingScene": {}})");
        return folder;
    }
    inline static const std::string folder = testing::TempDir() + "scenes" + std::to_string(getpid());
};
class NoTitle : public BrokenScenes {
protected:
    NoTitle() : BrokenScenes("Other") {}
};

TEST_F(BrokenScenes, FailedSceneLoadReturnsToTheTitle) {
    ExpectError("can't load Scenes/");
    for (const GameScene* scene : {+GameScene::Field, +GameScene::Lobby}) {
        Load(scene);
        Frames(10);
        EXPECT_EQ(scenes->CurScene(), GameScene::Login);
        EXPECT_FALSE(scenes->SceneChanging);
        EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
        EXPECT_EQ(SceneObjects(), 1u);
    }
}

TEST_F(NoTitle, SwitchStillEnds) {
    ExpectError("can't load Scenes/");
    Load(GameScene::Field);
    Frames(20);
    EXPECT_FALSE(scenes->SceneChanging);
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
}

TEST_F(BrokenScenes, FailedSceneStartStillEndsTheSwitch) {
    ExpectError("Scenes/HouseScene");
    Load(GameScene::House);
    Frames();
    EXPECT_TRUE(As<FailingScene>(scenes->GameScene_Base));
    EXPECT_FALSE(scenes->SceneChanging);
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
}

TEST_F(GameSceneManagerTest, PositionsInAttackMessages) {
    Load(GameScene::Field);
    Frames();
    const auto client = GameScene_Base::Current()->GetClientInfo(1.239f, -0.5f, true);
    EXPECT_EQ(client->Bytes, (std::vector<uint8_t>{0, 0, 0, 123, 0xff, 0xff, 0xff, 0xce, 1}));
    const auto final = GameScene_Base::Current()->GetFinalPosInfo({1.239f, 0.5f});
    EXPECT_EQ(final->ReadFloat(), 123);
    EXPECT_EQ(final->ReadFloat(), -50);
    EXPECT_EQ(final->Bytes.size(), 8u);
}

} // namespace
