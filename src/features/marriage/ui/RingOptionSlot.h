#pragma once
#include "engine/Component.h"
#include "ground/ui/widgets/lists/WrapContent.h"

#include <memory>
#include <optional>

class CustomTextMesh;
class HexColor;
struct ItemGameData;
struct OptionGameData;

/// A ring's bonus at a level, with an optional colour for the value.
struct RingOptionSlotInfo {
    const OptionGameData* Option;
    const HexColor* ValueColor = nullptr; // null: same colour as the text
    std::string OptionText() const;
};

class RingOptionSlot : public Component, public IWrapContentChild<RingOptionSlotInfo> {
public:
    void SetData(const RingOptionSlotInfo& option) override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> optionText;
};

/// A list of bonuses, with a note if there are none.
class RingOptionList : public Component {
public:
    void Show(const ItemGameData& ring, int level, const HexColor* valueColor = nullptr);
    void NameFields(Fields& f) override;

private:
    Ref<WrapContent> optionWrapContent;
    Ref<CustomTextMesh> emptyOptionNotifyText;
    IWrapContentHelper<RingOptionSlot, RingOptionSlotInfo> helper;
};
