#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/steps/Process.h"

/// Grows something in by a curve, or shrinks it away by the same one.
class AppearingProcess : public Process {
public:
    AppearingProcess(Ref<SceneObject> shown, AnimationCurve curve, float appearingTime, bool isAppearing);
    void StartTask() override { Pose(); }
    void Update(float dt) override;
    void StopTask() override {}

private:
    void Pose();
    Ref<SceneObject> shown;
    AnimationCurve curve;
    float appearingTime, elapsedTime = 0;
    bool isAppearing;
};
