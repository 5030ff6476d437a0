#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/steps/Process.h"

/// Makes something appear by scaling it with a curve, or disappear with the same curve.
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
