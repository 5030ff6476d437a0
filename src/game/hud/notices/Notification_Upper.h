#pragma once
#include "engine/AnimationCurve.h"
#include "game/hud/notices/NotificationBase.h"

class SmallNotiShower;

/// One-line messages that fade out upwards. A new answer to a tap doesn't wait: it makes the previous one fade.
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
