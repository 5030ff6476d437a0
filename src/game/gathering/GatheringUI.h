#pragma once
#include "engine/Component.h"
#include "game/gathering/GatheringManager.h"

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dUIItem;

/// The own gathering over the field: a bar above the character, and for a while after a hit a notice that begins anew.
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
