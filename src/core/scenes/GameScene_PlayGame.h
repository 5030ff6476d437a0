#pragma once
#include "core/scenes/GameScene_Base.h"
#include "engine/Observable.h"

/// The shared field.
class GameScene_PlayGame : public GameScene_Base {
public:
    Subscriptions disposables; // end with the scene
};
