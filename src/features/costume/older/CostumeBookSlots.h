#pragma once
#include "engine/Component.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dUIItem;
struct ItemGameData;

/// A costume in the list of the older costume book.
struct CostumeBookEntry {
    const ItemGameData* item;
    bool isSelect;
    // for tapping the entry, and for tapping its button, which tries on the whole set
    std::function<void(const ItemGameData&)> onClick, setEvent;
};

class CostumeBookListSlot : public Component, public IWrapContentChild<CostumeBookEntry> {
public:
    void SetData(const CostumeBookEntry& entry) override;
    void SetDescribed(const std::string& text); // shows a tooltip at the slot's info button
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    CostumeBookEntry data{};
    Ref<SceneObject> slotPos, selectEdgeSprite;
    Ref<Kit2dSlicedSprite> selectBackSprite;
    Ref<CustomTextMesh> itemName;
    Ref<Kit2dUIItem> slotBtn;
    Ref<CommonButton> setBtn, infoBtn;
    Ref<CommonSlot> slot;
};

/// A slot for a costume that the figure of the older costume book wears. Tapping it takes the costume off.
class CostumeBookEquipSlot : public Component {
public:
    // item: null if the slot is empty
    void Init(const ItemGameData* item, std::function<void(const ItemGameData&)> onClick);
    const ItemGameData* Data() const { return data; }
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnClickSlot();
    const ItemGameData* data = nullptr;
    std::function<void(const ItemGameData&)> onClick;
    Ref<SceneObject> slotPos;
    Ref<Kit2dUIItem> slotBtn, close;
    Ref<CommonSlot> slot;
};
