#pragma once
#include "engine/SceneObject.h"
#include "game/hud/notices/NotificationBase.h"

/// A title and a line that slide across the screen, in front of the open windows.
class Notification_Middle : public NotificationBase {
public:
    static float GetAssertZPosition(float origin);
    void NameFields(Fields& f) override;

private:
    Routine alarmCoroutine() override;
    void SetDetailDisplay(NotificationInfo& info) override;
    void StopShowing() override { alarmBoxGO->SetLocalPosition(origin); }

    Ref<CustomTextMesh> title;
    Vector3 origin;
};
