#pragma once
#include "engine/Component.h"

#include <functional>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
struct ItemGameData;

/// A slot for an item from the table: icon, grade mark and name. Templates can leave out any of these.
class ItemSlot : public Component {
public:
    using SelectItemSlotDelegate = std::function<void(const ItemGameData*)>;
    void Init(const ItemGameData* data, SelectItemSlotDelegate selectAction) { Init(data, 0, std::move(selectAction)); }
    void Init(const ItemGameData* data, int index, SelectItemSlotDelegate selectAction);
    void Reset();
    void Show();
    void Hide(); // hides all parts; the slot stays active

    const ItemGameData* ItemData() const { return itemData; }
    int Index = 0; // free for the caller's use
    bool IsSelect() const { return isSelected; }
    void SetIsSelect(bool on);
    void SelectItem(bool isSelect);
    void SetBackGroundSprite(bool bValue);
    void SetGradeSprite(bool bValue);

    void OnStart() override;
    void NameFields(Fields& f) override;

private:
    void ShowIcon();

    Ref<Kit2dSprite> ItemIcon, Grade;
    Ref<SceneObject> Select;
    Ref<Kit2dSlicedSprite> SlotBackground;
    Ref<CustomTextMesh> Name;
    const ItemGameData* itemData = nullptr;
    SelectItemSlotDelegate SelectItemSlotAction;
    bool isSelected = false;
};
