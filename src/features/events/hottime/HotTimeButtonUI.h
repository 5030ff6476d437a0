#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSprite;

/// A button that rotates and counts down during hot time. It also updates the badge for today's free hot time.
class HotTimeButtonUI : public Component {
public:
    void Init();
    void AwakeHotTimeTimer(); // shows the current hot time, if any
    void RemoveHotTimeTimer();
    void BeforeDestroy();
    void OnDestroy() override { BeforeDestroy(); }
    void NameFields(Fields& f) override;

private:
    void RefreshFreeHotTimeMark();
    void ShowRunning(bool on);
    Routine RefreshRemainHotTIme();
    Routine Rotate();

    Ref<SceneObject> hotTimeActive, hotTimeDeactive, hotTimeTextArea, hotTimeTMesh;
    Ref<CustomTextMesh> hotTimeRemainTMash;
    Ref<Kit2dSprite> hotTimeAnimation;
};
