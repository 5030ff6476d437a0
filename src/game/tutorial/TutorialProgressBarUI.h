#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"

class CustomTextMesh;

/// Shows the progress of the main tutorial over the field.
class TutorialProgressBarUI : public Component, public IBFUI {
public:
    void Init();
    void ShowStep(int step, int count); // hidden after the last step
    void BeforeDestroy() override {}
    void NameFields(Fields& f) override;

private:
    void SetTotalProgressCount(int count);
    void SetCurProgress(int progress);

    Ref<SceneObject> progressMask, gridTemplate; // the edge of the filled part, and a mark between two steps
    Ref<CustomTextMesh> progressText;
    float progressBarWidth = 0;
    int progressCount = 0;
    bool isProgressSetted = false;
};
