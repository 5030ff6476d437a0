#pragma once
#include "engine/Observable.h"
#include "game/hub/GameScene_Base.h"

class IntroUI;

/// The scene of the data check: starts it, and holds the progress that the title window shows.
class GameScene_DataCheck : public GameScene_Base {
public:
    Ref<IntroUI> sceneUI;
    ReactiveProperty<std::string> loadingTxt, loadingValue; // the message and the percentage
    ReactiveProperty<float> loadingPer;                     // 0 to 1

    void InitDownloadProgress();
    /// In steps: "s (cur/total)"; they fill `end` of the bar, from `start` on.
    void ChangeLoadingValue(const std::string& s, float start, float cur, float total, float end);
    void ChangeLoadingValue(int64_t current, int64_t total); // in bytes

    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;
};
