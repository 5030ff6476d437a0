#include "features/marriage/ui/AppearingProcess.h"

#include "engine/Lerp.h"

AppearingProcess::AppearingProcess(Ref<SceneObject> shown, AnimationCurve curve, float appearingTime, bool isAppearing)
    : shown(shown), curve(std::move(curve)), appearingTime(appearingTime), isAppearing(isAppearing) {}

void AppearingProcess::Update(float dt) {
    elapsedTime += dt;
    Pose();
    if (elapsedTime > appearingTime) SetState(ProcessState::Finish);
}

void AppearingProcess::Pose() {
    const float t = appearingTime > 0 ? Clamp01(elapsedTime / appearingTime) : 1,
                s = curve.Evaluate(isAppearing ? t : 1 - t);
    shown->SetLocalScale({s, s, s});
}
