/*
 * Controls the field's countdown. Show and Hide switch the whole object on or off and leave
 * IsCounting as it is.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/SceneObject.h"

/// Counts down in fields with a time limit.
class TimerUI : public Component {
public:
    bool IsCounting = false;
    void StartTimer(float limitTime, std::function<void()> timerEndCallback) { PENDING("the field's countdown"); }
    void EndTimer() { PENDING("the field's countdown"); }
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
};
