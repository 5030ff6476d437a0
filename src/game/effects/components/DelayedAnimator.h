#pragma once
#include "engine/Component.h"

class Animator;

/// Starts the object's animator some time after the effect itself.
class DelayedAnimator : public Component {
public:
    float delayTime = 0; // seconds at speed 1

    Ref<Animator> CachedAnimator() const;
    /// `delay` is how many seconds ago the effect should have started.
    void Play(float speed, float delay);
    float GetLength() const;
    Routine DelayedAnimatorProc(float time, float playSpeed, bool isRealTime);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    double endTime = 0;
    bool delayWaiting = false;
};
