#pragma once
#include "engine/Component.h"
#include "game/gathering/GatheringManager.h"

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dUIItem;

/// The hero's gathering, shown over the field: a progress bar above the hero and, for a while after an attack, a notice
/// that restarts it.
class GatheringUI : public Component {
public:
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    void GatheringStart(int key);
    void GartheringComplete();
    void GartheringCancel(GatherCancelType type);
    void ReStartGatheringEvent();
    void NotificationClear() {
        noticeEnds = 0;
        notificationCancel->SetActive(false);
    }

    Ref<SceneObject> fieldGathering, notificationCancel;
    Ref<CustomTextMesh> fieldText, cancel;
    Ref<Kit2dUIItem> gatherNotification;
    Ref<CustomUIProgressBar> progressBar;
    const CollectDatas* collectData = nullptr;
    float elapsed = 0;
    double noticeEnds = 0;
};
