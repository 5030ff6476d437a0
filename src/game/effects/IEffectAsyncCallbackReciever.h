#pragma once
#include "engine/Ref.h"

class SceneObject;

/// A Mortal that waits for an effect's template. One that is gone by then isn't called.
class IEffectAsyncCallbackReciever {
public:
    /// `delay` is how long the load took; 0 if that was hardly noticeable.
    virtual void Callback(Ref<SceneObject> effectTemplate, bool autoPlay, float delay) = 0;

protected:
    ~IEffectAsyncCallbackReciever() = default;
};
