#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSprite;

/// A button that turns, and counts down, while a hot time runs. It also keeps the badge of the day's free one.
class HotTimeButtonUI : public Component {
public:
    void Init();
    void AwakeHotTimeTimer(); // shows what runs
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
