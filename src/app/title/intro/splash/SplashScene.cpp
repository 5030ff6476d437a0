#include "app/title/intro/splash/SplashScene.h"

#include "app/title/intro/splash/SplashPlayers.h"
#include "engine/Template.h"

COMPONENT(SplashScene);

void SplashScene::NameFields(Fields& f) {
    SplashDisplay::NameFields(f);
    f("setting", setting);
    f("NextSceneName", NextSceneName);
    f("unloadSplashScene", unloadSplashScene);
}

Routine SplashScene::Play() {
    if (!NextSceneName.empty())
        Resources::LoadAsync<SceneObject>(NextSceneName, this, [this](Ref<SceneObject> loaded) {
            nextScene = loaded;
            nextSceneLoaded = true;
        });
    co_yield PlaySplashes(setting, this, true);
    if (NextSceneName.empty()) co_return;
    while (!nextSceneLoaded) co_yield nullptr;
    Instantiate(nextScene);
    OnNextSceneActive();
    if (unloadSplashScene) Destroy(&Object());
}
