#pragma once
#include "engine/AnimationCurve.h"
#include "game/hud/notices/NotificationBase.h"

class SmallNotiShower;

/// Messages of one line, which fade upwards. A new answer doesn't wait: it sends the last one on its way.
class Notification_Upper : public NotificationBase {
public:
    void Init() override { showerList = {shower}; }
    void NameFields(Fields& f) override;

private:
    Routine alarmCoroutine() override;
    void SetDetailDisplay(NotificationInfo&) override {}
    void StopShowing() override;
    bool IsNextStale() const override;
    bool IsNextDue() const;
    [[nodiscard]] bool FadeCurrent();
    Ref<SmallNotiShower> FreeShower();
    void StepFading();

    Ref<SmallNotiShower> shower, nowShowingShower;
    std::vector<Ref<SmallNotiShower>> showerList, hidingShowerList;
    float alarmShowingTime = 1, hidingTime = 1, hidingMoveDistance = 4;
    AnimationCurve hidingAlphaCurve, hidingPosCurve;
};
