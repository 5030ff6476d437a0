#pragma once
#include "engine/SceneObject.h"
#include "engine/models/Animation.h"

/// A component above a model that hears when a clip asks to fade on.
class CrossFadeListener {
public:
    virtual void CrossFadeBegin() = 0;

protected:
    ~CrossFadeListener() = default;
};

/// Beside a model's Animation: passes a clip's event "CrossFadeStart" on to the object above.
class CallCrossFade : public Component, public AnimationEventReceiver {
public:
    void CrossFadeStart();
    void OnAnimationEvent(const AnimationEvent& event) override {
        if (event.functionName == "CrossFadeStart") CrossFadeStart();
    }
};
