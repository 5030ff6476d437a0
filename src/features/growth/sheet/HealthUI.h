#pragma once
#include "features/growth/sheet/DetailStatus.h"
#include "ground/data/tables/jobs/HealthData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class Kit2dSlicedSprite;

/// A level of health, and the options that it grants.
class HealthNode : public Component, public IWrapContentChild<const HealthData*> {
public:
    void SetData(const HealthData* const& data) override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSlicedSprite> backgroundSprite;
    Ref<CustomTextMesh> title;
    std::vector<Ref<DetailStatus>> optionItems;
};

/// All levels of health, with the playing character's marked.
class HealthUI : public OrvaneUIPopup {
public:
    static std::vector<const HealthData*> GetHealthData(); // by level
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    Ref<WrapContent> wrapContent;
    IWrapContentHelper<HealthNode, const HealthData*> wrapContentHelper;
};
