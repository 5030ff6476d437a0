#pragma once
#include "engine/Observable.h"
#include "game/hub/GameScene_Base.h"

/// The shared field.
class GameScene_PlayGame : public GameScene_Base {
public:
    Subscriptions disposables; // end with the scene
};
