#pragma once
#include "core/scenes/GameScene_Base.h"
#include "engine/Observable.h"

/// The scene of the data check: starts it, and holds the progress that the title window shows.
class GameScene_DataCheck : public GameScene_Base {
public:
    ReactiveProperty<std::string> loadingTxt, loadingValue; // the message and the percentage
    ReactiveProperty<float> loadingPer;                     // 0 to 1
};
