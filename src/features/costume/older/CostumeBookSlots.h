#pragma once
#include "engine/Component.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dUIItem;
struct ItemGameData;

/// A costume of the older costume book's list.
struct CostumeBookEntry {
    const ItemGameData* item;
    bool isSelect;
    std::function<void(const ItemGameData&)> onClick, setEvent; // the entry; its button for the whole set
};

class CostumeBookListSlot : public Component, public IWrapContentChild<CostumeBookEntry> {
public:
    void SetData(const CostumeBookEntry& entry) override;
    void SetDescribed(const std::string& text); // in a tooltip at its info button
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

/// What the older costume book's figure wears somewhere. A touch takes it off.
class CostumeBookEquipSlot : public Component {
public:
    void Init(const ItemGameData* item, std::function<void(const ItemGameData&)> onClick); // null: nothing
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
