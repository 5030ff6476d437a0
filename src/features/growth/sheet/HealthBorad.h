#pragma once
#include "ground/data/tables/jobs/HealthData.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class Kit2dUIItem;

/// A bonus from the hero's health level.
class HealthInfoItem : public Component, public IWrapContentChild<HealthData::Buff> {
public:
    void SetData(const HealthData::Buff& buff) override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> optionText;
};

/// The hero's health: its level, the progress to the next level, and the bonuses. The numbers aren't updated after
/// OnWake.
class HealthBorad : public Component {
public:
    void OnWake() override;
    void OnStart() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> healthIcon;
    Ref<CustomTextMesh> levelText, titleText, expCountText;
    Ref<CustomUIProgressBar> healthProgressBar;
    Ref<WrapContent> OptionDescList;
    Ref<Kit2dUIItem> healthPopupButton;
    IWrapContentHelper<HealthInfoItem, HealthData::Buff> optionDescListHelper;
};
