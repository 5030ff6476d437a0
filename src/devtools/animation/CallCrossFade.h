#pragma once
#include "engine/SceneObject.h"
#include "engine/models/Animation.h"

/// A component above a model. It is called when a clip asks to fade to the next one.
class CrossFadeListener {
public:
    virtual void CrossFadeBegin() = 0;

protected:
    ~CrossFadeListener() = default;
};

/// A component next to a model's Animation. It passes the clip event "CrossFadeStart" on to the parent object.
class CallCrossFade : public Component, public AnimationEventReceiver {
public:
    void CrossFadeStart();
    void OnAnimationEvent(const AnimationEvent& event) override {
        if (event.functionName == "CrossFadeStart") CrossFadeStart();
    }
};
