#include "game/director/BD_Effect.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "game/director/BattleDisplay.h"
#include "ground/data/bundles/BundlePatchManager.h"

void BD_Effect::Start(Steps steps, Action action) {
    const PutBack putBack = steps.putBack;
    Start(Timed(std::move(steps)), std::move(action), putBack);
}

void BD_Effect::Start(Routine routine, Action action, PutBack putBack) {
    // Ends all runs: the interrupted run's callback may start the effect again. If it does so endlessly, drops the
    // callback.
    for (int round = 0; IsPlaying(); round++) {
        if (round == 8) DropAction();
        End(putBack);
    }
    bdAction = std::move(action);
    bdEffectRoutine = std::move(routine);
    director.StartRoutine(bdEffectRoutine);
}

Routine BD_Effect::Timed(Steps steps) {
    progress = 0;
    if (steps.prepare) steps.prepare();
    if (delayTime > 0) co_yield RealWait(delayTime);
    if (steps.begin) steps.begin();
    if (!steps.apply) co_yield GameWait(steps.duration);
    for (float t = 0; steps.apply && t < steps.duration; t += Clock::UnscaledDeltaTime()) {
        if (steps.lost && steps.lost()) break;
        progress = t / steps.duration;
        steps.apply(director.GetAnimCurveByType(steps.curve, progress, steps.frequency));
        co_yield nullptr;
    }
    if (steps.end) steps.end();
    co_yield RealWait(waitTime);
    Finish(steps.putBack);
}

void BD_Effect::Finish(PutBack putBack) {
    ResetTimes();
    End(putBack);
}

void BD_Effect::End(PutBack putBack) {
    const Action action = std::exchange(bdAction, nullptr);
    StopRoutine();
    if (putBack == PutBack::Yes) ResetValue();
    ExecuteAction(action);
}

void BD_Effect::StopRoutine() { director.StopRoutine(std::exchange(bdEffectRoutine, nullptr)); }

void BD_Effect::ExecuteAction(const Action& action) {
    try {
        if (action) action();
    } catch (...) {
        PlatformLog::CurrentException("screen effect's callback");
    }
}

Yield BD_Effect::RealWait(float seconds) { return GameWait(seconds * Clock::Scale()); }

Ref<SceneObject> BD_Effect::BundleTemplate(const char* name) {
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleSubName::PublicUi::BundleNames(), name,
                                                                      true);
}
