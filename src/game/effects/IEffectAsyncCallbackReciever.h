#pragma once
#include "engine/Ref.h"

class SceneObject;

/// Waits for an effect's template. Must be a Mortal: if it is destroyed before the template is loaded, Callback isn't
/// called.
class IEffectAsyncCallbackReciever {
public:
    /// `delay` is how long loading took, or 0 if it was too short to notice.
    virtual void Callback(Ref<SceneObject> effectTemplate, bool autoPlay, float delay) = 0;

protected:
    ~IEffectAsyncCallbackReciever() = default;
};
