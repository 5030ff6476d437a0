#pragma once
#include "engine/Tween.h"
#include "ground/core/Singleton.h"

/// Controls all tweens of the game.
class TweenManager : public SingletonGameObject<TweenManager> {
public:
    void Init() {} // tweens need no initialisation here
    /// Stops all tweens at their current values.
    void Clear() { Tweens::KillAll(); }
};
