#pragma once
#include "engine/Observable.h"
#include "game/hub/GameScene_Base.h"

/// The scene of the shared field.
class GameScene_PlayGame : public GameScene_Base {
public:
    Subscriptions disposables; // removed with the scene
};
