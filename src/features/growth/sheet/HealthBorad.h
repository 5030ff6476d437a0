#pragma once
#include "ground/data/tables/jobs/HealthData.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class Kit2dUIItem;

/// An option that health grants.
class HealthInfoItem : public Component, public IWrapContentChild<HealthData::Buff> {
public:
    void SetData(const HealthData::Buff& buff) override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> optionText;
};

/// The playing character's health: its level, the way to the next, and what it grants. It shows how things stood when
/// it woke.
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
