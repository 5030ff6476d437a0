#pragma once
#include "ground/ui/framework/windows/PanelPopup.h"

class CustomTextMesh;
class Kit2dUIScrollableArea;
struct ItemGameData;
struct OptionDetailSlotData;

/// Opens the popup for a kind of item.
struct Window_Option_Detail : ScreenRequest {
    explicit Window_Option_Detail(const ItemGameData* data);
    const ItemGameData* data;
};

class OptionDetailSlot : public Component {
public:
    void Init(const OptionDetailSlotData& data);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> textOption, textMin, textMax;
    Color fixedColor, normalColor;
};

/// Lists all options that a kind of item can get, with their lowest and highest values.
class OptionDetailPopup : public PanelPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void InitByData(const ItemGameData* item) override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> textOption;
    Ref<Kit2dUIScrollableArea> scrollableArea;
    Ref<OptionDetailSlot> slotTempalte;
    std::vector<Ref<OptionDetailSlot>> slotList;
    Color fixedColor, normalColor;
};
