#pragma once
#include "app/title/intro/splash/SplashDisplay.h"
#include "engine/Signal.h"

class SplashScreenSetting;

/// The app's first scene. It plays the logos while the next scene is loading, and then shows the next scene.
class SplashScene : public SplashDisplay {
public:
    Ref<SplashScreenSetting> setting;
    std::string NextSceneName; // a template; can be empty
    bool unloadSplashScene = true;
    Signal<> OnNextSceneActive; // fires between OnWake and OnStart of the next scene

    void NameFields(Fields& f) override;
    void OnStart() override { StartRoutine(Play()); }

private:
    Routine Play();

    Ref<SceneObject> nextScene;
    bool nextSceneLoaded = false;
};
