#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;
class Kit2dSprite;
class MyUIBlendingModel;
struct HouseOptionData;

/// Briefly shows the effects of a change in deco points.
class HousingDecoChangingResultUI : public OrvaneUIControl {
public:
    /// Opens the window if the house has reached a different HouseOptionData, unless the window is already open.
    static void ShowUIIfNeed(int beforeDecoPoint, int afterDecoPoint);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void OnFrame() override;

private:
    Routine WaitBattlePowerMsgbar(const HouseOptionData* now, const HouseOptionData* next);
    void Show(const HouseOptionData& now, const HouseOptionData& next);

    Ref<SceneObject> panel, backLight, gradeChangingIcon;
    Ref<CustomTextMesh> title;
    Ref<Kit2dSprite> gradeIcon;
    Ref<MyUIBlendingModel> showBlendingModel;
    std::vector<Ref<SceneObject>> optionChangingShowers; // each has a Name, a Before and an After
};
