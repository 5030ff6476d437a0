#pragma once
#include "engine/Signal.h"
#include "ground/core/Hook.h"
#include "ground/core/Singleton.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/ui/scenes/SceneRoot.h"

class LoginBackground;
class MapLoadingScreen;

/// Enables or disables the controls of the field.
inline constinit Hook<void(bool on)> EnableControls;

/// Shows one scene at a time and switches between scenes.
class GameSceneManager : public SingletonGameObject<GameSceneManager> {
public:
    /// Switches the scene over several frames and then calls `process`. If the scene is already shown, calls it
    /// immediately, unless isForceReload is set. If a scene can't be loaded, the player returns to the title.
    void LoadScene(const GameScene* scene, std::function<void()> process = {}, bool isForceReload = false);
    /// Removes the current scene without loading another.
    void ClearScene();

    const GameScene* CurScene() const { return curScene; } // while switching, the new scene; null before the first one
    const GameScene* PreScene() const { return preScene; }
    bool SceneChanging = false;
    bool isPlayingMapEvent = false;                                // whether a scripted event is running
    Signal<const GameScene*> OnStartSceneChange, OnEndSceneChange; // with the new scene
    Signal<> OnSceneReady;                                         // play may continue
    Signal<const GameScene*> OnSceneFailed;                        // the scene couldn't be loaded, and none is shown

    Ref<SceneObject> BaseScene; // the scene object
    Ref<SceneRoot> GameScene_Base;
    Ref<SceneObject> RootUI;    // parent of the loading screen
    Ref<SceneObject> RootScene; // parent of everything that scenes create

    Ref<MapLoadingScreen> mapLoadingPageScreen; // null until loaded
    Ref<LoginBackground> backgroundPageScreen;
    void SetMapLoadingPage();      // in front of the map, behind the windows
    void SetSceneLoadingPage();    // in front of everything except system popups
    void SetCoveringLoadingPage(); // does the same

    /// Tells the scene that a new map is ready.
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
