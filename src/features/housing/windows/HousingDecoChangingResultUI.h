#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;
class Kit2dSprite;
class MyUIBlendingModel;
struct HouseOptionData;

/// Shows, for a while, what more or fewer deco points have changed.
class HousingDecoChangingResultUI : public OrvaneUIControl {
public:
    /// Only if the house reaches another option, and not while one is shown.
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
    std::vector<Ref<SceneObject>> optionChangingShowers; // each with a Name, a Before and an After
};
