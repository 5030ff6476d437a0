#pragma once
#include "features/gacha/info/GachaProbabilityInfo.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// One of the goods, with its own odds.
struct ProbabilityRow {
    GiftData gift;
    std::string ItemName, TierSpriteName, PercentText;
    int index = 0;
};

/// Its slot leads to the book.
class ProbabilitySlotItem : public Component, public IWrapContentChild<ProbabilityRow> {
public:
    Ref<Kit2dSlicedSprite> _backgroundSprite;
    Ref<CustomTextMesh> _itemName, _percentText;
    Ref<Kit2dSprite> _tierSprite;
    Ref<SceneObject> _slotRoot;
    Ref<CommonSlot> slot; // from the first row on
    void SetData(const ProbabilityRow& row) override;
    void NameFields(Fields& f) override;
};

/// All that a draw can give: pets, then items, then the rest, the best and rarest first. Its request, a CreateData, has
/// the odds: "GACHA_PROBABILITY_INFO".
class ProbabilityDetailPopup : public OrvaneUIPopup {
public:
    Ref<WrapContent> _wrapContent;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    IWrapContentHelper<ProbabilitySlotItem, ProbabilityRow> helper;
};
