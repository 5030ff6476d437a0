#pragma once
#include "engine/Observable.h"
#include "game/hub/GameScene_Base.h"

class IntroUI;

/// The scene of the data check. It starts the check and stores the progress, which the title window shows.
class GameScene_DataCheck : public GameScene_Base {
public:
    Ref<IntroUI> sceneUI;
    ReactiveProperty<std::string> loadingTxt, loadingValue; // message and percentage
    ReactiveProperty<float> loadingPer;                     // 0 to 1

    void InitDownloadProgress();
    /// Shows "s (cur/total)". This step fills the bar from `start` by up to `end`.
    void ChangeLoadingValue(const std::string& s, float start, float cur, float total, float end);
    void ChangeLoadingValue(int64_t current, int64_t total); // in bytes

    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;
};
