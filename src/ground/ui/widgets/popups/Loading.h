#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Covers the screen while the game loads or waits for the server. The window manager shows and hides it.
class Loading : public OrvaneUIPopup {
public:
    enum class eLoadingType : int { GAME = 0, NETWORK = 1 };
    Ref<SceneObject> GameLoadingGO, NetworkLoadingGO;

    void Init(const OpenRequest& data, bool) override { OrvaneUIPopup::Init(data, true); }
    void SetScreen(const OpenRequest& data) override;
    void SetScreen(eLoadingType type);
    bool OnClickBackBtn() override { return false; }
    void NameFields(Fields& f) override;
};

/// Uncovers a row of bubbles one by one, and then covers them all again.
class LoadingBubble : public Component {
public:
    std::vector<Ref<SceneObject>> loadingIconMasks;
    float loadingRotationPeriod = 1; // seconds for all eight steps

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine LoadingAnimation();
    Ref<class CoroutineManager> coroutineManager;
    Routine myCoroutine;
};
