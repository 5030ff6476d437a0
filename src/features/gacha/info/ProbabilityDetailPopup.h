#pragma once
#include "features/gacha/info/GachaProbabilityInfo.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A prize with its odds.
struct ProbabilityRow {
    GiftData gift;
    std::string ItemName, TierSpriteName, PercentText;
    int index = 0;
};

/// A row of the list. Tapping its slot opens the book.
class ProbabilitySlotItem : public Component, public IWrapContentChild<ProbabilityRow> {
public:
    Ref<Kit2dSlicedSprite> _backgroundSprite;
    Ref<CustomTextMesh> _itemName, _percentText;
    Ref<Kit2dSprite> _tierSprite;
    Ref<SceneObject> _slotRoot;
    Ref<CommonSlot> slot; // created when the first row is shown
    void SetData(const ProbabilityRow& row) override;
    void NameFields(Fields& f) override;
};

/// All possible prizes of a gacha draw: pets, then items, then the rest, with the best and rarest first. Open it with a
/// CreateData that has the odds as "GACHA_PROBABILITY_INFO".
class ProbabilityDetailPopup : public OrvaneUIPopup {
public:
    Ref<WrapContent> _wrapContent;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    IWrapContentHelper<ProbabilitySlotItem, ProbabilityRow> helper;
};
