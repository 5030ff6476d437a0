#pragma once
#include "game/hud/IBFUI.h"
#include "game/hud/placement/BFUIPlacement.h"

#include <functional>

class CustomTextMesh;

/// Counts down in fields with a time limit.
class TimerUI : public InSlot<&BFUIPlacement::PlacementReference::timer>, public IBFUI {
public:
    bool IsCounting = false; // while it is false nothing changes, and the end waits
    double LimitTime = 0;    // the real time of the end; 0 while none runs

    void StartTimer(float limitTime, std::function<void()> timerEndCallback);
    void EndTimer();
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    /// Asks whether to leave a field with a time limit; in others it does nothing.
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
