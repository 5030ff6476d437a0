#pragma once
#include "app/title/intro/splash/SplashDisplay.h"
#include "engine/Signal.h"

class SplashScreenSetting;

/// The app's first scene: it plays its logos while the next one loads, and then puts that one up.
class SplashScene : public SplashDisplay {
public:
    Ref<SplashScreenSetting> setting;
    std::string NextSceneName; // a template; there needn't be one
    bool unloadSplashScene = true;
    Signal<> OnNextSceneActive; // it has woken, and not yet started

    void NameFields(Fields& f) override;
    void OnStart() override { StartRoutine(Play()); }

private:
    Routine Play();

    Ref<SceneObject> nextScene;
    bool nextSceneLoaded = false;
};
