#pragma once
#include "game/hud/IBFUI.h"
#include "game/hud/placement/BFUIPlacement.h"

#include <functional>

class CustomTextMesh;

/// The countdown in fields with a time limit.
class TimerUI : public InSlot<&BFUIPlacement::PlacementReference::timer>, public IBFUI {
public:
    bool IsCounting = false; // while false, the timer is paused
    double LimitTime = 0;    // real time at which the countdown ends, or 0 if it isn't running

    void StartTimer(float limitTime, std::function<void()> timerEndCallback);
    void EndTimer();
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    /// Asks whether to leave a field with a time limit. Does nothing in other fields.
    static void AskToExit();

    void BeforeDestroy() override { EndTimer(); }
    void NameFields(Fields& f) override;

private:
    Routine Count();
    void DisplayTimer(int remainTime);
    void ShowAlarm(int remainTime);
    void OnClickExit() { AskToExit(); }

    Ref<CustomTextMesh> _customTextMesh;
    std::function<void()> _timerEndCallback;
    int beforeAlarmTime = -1;
};
