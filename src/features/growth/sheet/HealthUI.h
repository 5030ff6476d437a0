#pragma once
#include "features/growth/sheet/DetailStatus.h"
#include "ground/data/tables/jobs/HealthData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class Kit2dSlicedSprite;

/// A health level and its bonuses.
class HealthNode : public Component, public IWrapContentChild<const HealthData*> {
public:
    void SetData(const HealthData* const& data) override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSlicedSprite> backgroundSprite;
    Ref<CustomTextMesh> title;
    std::vector<Ref<DetailStatus>> optionItems;
};

/// All health levels. The hero's current one is highlighted, unless it is the last.
class HealthUI : public OrvaneUIPopup {
public:
    static std::vector<const HealthData*> GetHealthData(); // sorted by level
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    Ref<WrapContent> wrapContent;
    IWrapContentHelper<HealthNode, const HealthData*> wrapContentHelper;
};
