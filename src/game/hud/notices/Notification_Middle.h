#pragma once
#include "engine/SceneObject.h"
#include "game/hud/notices/NotificationBase.h"

/// A title and a line that slide across the screen, in front of open windows.
class Notification_Middle : public NotificationBase {
public:
    static float GetAssertZPosition(float origin);
    void Init() override { origin = alarmBoxGO->LocalPosition(); }
    void NameFields(Fields& f) override;

private:
    void SetDetailDisplay(NotificationInfo& info) override;
    void Move(float share) override;
    void StopShowing() override { alarmBoxGO->SetLocalPosition(origin); }

    Ref<CustomTextMesh> title;
    Vector3 origin;
};
