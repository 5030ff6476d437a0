#pragma once
#include "engine/Component.h"

class Animator;

/// Holds the animator of its object back until some time after its effect began.
class DelayedAnimator : public Component {
public:
    float delayTime = 0; // seconds at speed 1

    Ref<Animator> CachedAnimator() const;
    /// `delay` is how many seconds ago the play was meant to begin.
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
