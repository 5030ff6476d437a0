#pragma once
#include "engine/Signal.h"
#include "ground/core/FromAbove.h"
#include "ground/core/Singleton.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/ui/scenes/SceneRoot.h"

class LoginBackground;
class MapLoadingScreen;

/// Whether the field's controls are heard.
inline constinit FromAbove<void(bool on)> EnableControls;

/// Shows exactly one scene object at a time and swaps it for another.
class GameSceneManager : public SingletonGameObject<GameSceneManager> {
public:
    /// Switches over several frames and then calls `process`; at once where the scene is there already, unless it is to
    /// be built again. A scene that can't be loaded leads back to the title.
    void LoadScene(const GameScene* scene, std::function<void()> process = {}, bool isForceReload = false);
    /// Takes the scene away and leaves none.
    void ClearScene();

    const GameScene* CurScene() const { return curScene; } // the target already while switching; null before the first
    const GameScene* PreScene() const { return preScene; }
    bool SceneChanging = false;
    bool isPlayingMapEvent = false;                                // a scripted one
    Signal<const GameScene*> OnStartSceneChange, OnEndSceneChange; // with the target
    Signal<> OnSceneReady;                                         // play may go on
    Signal<const GameScene*> OnSceneFailed;                        // it couldn't be loaded, and none is there

    Ref<SceneObject> BaseScene; // the scene object
    Ref<SceneRoot> GameScene_Base;
    Ref<SceneObject> RootUI;    // above the loading page
    Ref<SceneObject> RootScene; // above what scenes put up

    Ref<MapLoadingScreen> mapLoadingPageScreen; // absent until it is loaded
    Ref<LoginBackground> backgroundPageScreen;
    void SetMapLoadingPage();      // in front of the map, behind the windows
    void SetSceneLoadingPage();    // in front of everything
    void SetCoveringLoadingPage(); // so too

    /// A new map is ready: tells the scene.
    void OnGameStateInitialized();

    void OnWake() override;
    void OnStart() override;

private:
    Routine Switch(const GameScene* scene, std::function<void()> process, bool isForceReload);
    void Complete(const GameScene* scene, const std::function<void()>& process, Ref<SceneObject> instance);
    void Recover(const GameScene* scene);
    void InitLoadingPage(Ref<SceneObject> page);
    void onEndAssetBundle();
    const GameScene* preScene = nullptr;
    const GameScene* curScene = nullptr;
};

inline const GameScene* CurScene() { return GameSceneManager::Instance()->CurScene(); }
