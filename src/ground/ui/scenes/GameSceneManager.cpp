/*
 * Replaces the shown scene in stages and looks after the loading screen that covers the change.
 * LoadScene starts the Switch routine, which locks the controls, removes the old scene and
 * requests the new one. When loading ends, Complete initialises the scene and unlocks the
 * controls, or hands over to Recover if there is no usable scene. SceneChanging is true from the
 * start of a switch until one of these two ends it.
 */
#include "ground/ui/scenes/GameSceneManager.h"

#include "ground/core/edition/Project.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/util/GameObjectUtils.h"

DEFINE_ENUM(GameScene, GAME_SCENES)
COMPONENT(GameSceneManager);

void GameSceneManager::OnWake() {
    // Roots that have already been assigned are kept.
    if (!RootUI) RootUI = SceneObject::Create("RootUI", &Object());
    if (!RootScene) RootScene = SceneObject::Create("RootScene", &Object());
}

// Loading screen.

static std::string LoadingPageName() {
    // The global edition is tested first, so it wins if both checks would match.
    return Project::ContainProjectType(ProjectType::Castor_Global)  ? "MapLoadingScreen_Global"
           : Project::ContainProjectType(ProjectType::Halden_Japan) ? "MapLoadingScreen_JPN"
                                                                    : "MapLoadingScreen";
}

void GameSceneManager::OnStart() {
    BundlePatchManager::Instance()->LocalResourcesLoadAsync<SceneObject>(
        "Prefabs/Common/MapLoadingScreen/" + LoadingPageName(),
        Bound(this, [this](auto page) { InitLoadingPage(page); }), true);
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, &GameSceneManager::onEndAssetBundle);
}

void GameSceneManager::onEndAssetBundle() {
    // Only a page that is already in place is replaced by the one from the bundles.
    if (!mapLoadingPageScreen) return;
    const auto page = BundlePatchManager::Instance()->ResourcesLoadAndInstantiate<SceneObject>(
        AssetBundleGroupName::PublicUI, LoadingPageName());
    if (!page) return;
    // The old page is destroyed only once its replacement exists, so a failed load leaves it in
    // use.
    Destroy(Ref(&mapLoadingPageScreen->Object()));
    InitLoadingPage(page);
}

void GameSceneManager::InitLoadingPage(Ref<SceneObject> page) {
    if (!page) return;
    mapLoadingPageScreen = page->Get<MapLoadingScreen>();
    GameObjectUtils::SetParent(page, RootUI);
    // Needs mapLoadingPageScreen to be set, as it does nothing while that is null.
    SetSceneLoadingPage();
    mapLoadingPageScreen->Init();
    mapLoadingPageScreen->Show(false);
}

void GameSceneManager::SetMapLoadingPage() {
    if (mapLoadingPageScreen) GameObjectUtils::SetLocalPositionZ(mapLoadingPageScreen, -95);
}
void GameSceneManager::SetSceneLoadingPage() {
    if (mapLoadingPageScreen) GameObjectUtils::SetLocalPositionZ(mapLoadingPageScreen, -690);
}
void GameSceneManager::SetCoveringLoadingPage() { SetSceneLoadingPage(); }

// Switching scenes.

static bool IsField(const GameScene* scene) {
    // Both kinds of dungeon count as field, so switching to them keeps the portrait chat popup and
    // the screen mode.
    return scene == GameScene::Field || scene == GameScene::MultiDungeon || scene == GameScene::LocalDungeon;
}

void GameSceneManager::LoadScene(const GameScene* scene, std::function<void()> process, bool isForceReload) {
    StartRoutine(Switch(scene, std::move(process), isForceReload));
}

Routine GameSceneManager::Switch(const GameScene* scene, std::function<void()> process, bool isForceReload) {
    if (scene == curScene && !isForceReload) {
        if (process) process();
        co_return;
    }
    EnableControls(false);
    SceneChanging = true;
    isPlayingMapEvent = false;
    OnStartSceneChange(scene);
    // Listeners of OnStartSceneChange have run by now, so during that signal CurScene() was still
    // the old scene. After a forced reload, preScene and curScene are the same.
    preScene = std::exchange(curScene, scene);
    SetSceneLoadingPage();
    co_yield nullptr;

    // Also clears BaseScene, so that Complete doesn't find the old scene there again.
    Destroy(std::exchange(BaseScene, nullptr));
    if (!IsField(scene)) {
        CommonUtil::CloseUIByType(UIControlType::PORTRAIT_CHATTING_POPUP_UI);
        ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Landscape);
    }
    co_yield nullptr;

    Resources::ReleaseUnused(); // only now are the old scene's resources unused
    BundlePatchManager::Instance()->LocalResourcesLoadAsync<SceneObject>(
        scene->ResName, Bound(this, [this, scene, process](auto instance) { Complete(scene, process, instance); }),
        true);
}

void GameSceneManager::Complete(const GameScene* scene, const std::function<void()>& process,
                                Ref<SceneObject> instance) {
    Destroy(BaseScene); // if a second switch was faster than this one
    BaseScene = instance;
    // Null if loading failed, but also if the loaded object has no SceneRoot; both cases go to
    // Recover.
    GameScene_Base = instance ? instance->Get<SceneRoot>() : nullptr;
    if (!GameScene_Base) return Recover(scene);
    instance->SetParent(&Object());
    // Comes before the scene's Init, so listeners can't rely on an initialised scene yet.
    // OnSceneReady is the signal that follows Init and `process`.
    OnEndSceneChange(scene);
    // If Init throws, `process` is skipped, but the steps after the catch still unlock the
    // controls.
    try {
        GameScene_Base->Init();
        if (process) process();
    } catch (...) {
        PlatformLog::CurrentException(scene->ResName); // continue, as the player must not get stuck here
    }
    SceneChanging = isPlayingMapEvent = false;
    EnableControls(true);
    OnSceneReady();
    // Changes only the depth, from -690 to -95; hiding the page is a separate step.
    SetMapLoadingPage();
}

void GameSceneManager::Recover(const GameScene* scene) {
    Debugs::LogError("can't load " + std::string(scene->ResName));
    // The switch is ended before the failure is announced, so listeners find the controls enabled
    // and may load another scene.
    SceneChanging = false;
    EnableControls(true);
    OnSceneFailed(scene);
}

void GameSceneManager::ClearScene() {
    Destroy(std::exchange(BaseScene, nullptr));
    if (mapLoadingPageScreen) mapLoadingPageScreen->Show(false);
}

void GameSceneManager::OnGameStateInitialized() {
    // There is no scene to tell before the first one has loaded.
    if (GameScene_Base) GameScene_Base->OnGameStateInitialized();
}
