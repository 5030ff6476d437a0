#pragma once
#include "engine/Tween.h"
#include "ground/core/Singleton.h"

/// The game's hold on all tweens.
class TweenManager : public SingletonGameObject<TweenManager> {
public:
    void Init() {} // our tweens need no setting up
    /// Stops every one where it stands.
    void Clear() { Tweens::KillAll(); }
};
