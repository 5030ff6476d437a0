#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class GiftSlots;
class Kit2dUIItem;
class OrvaneUIPopup;
struct ItemGameData;

/// Has one look while it leads somewhere, and another, which can't be touched, while it doesn't.
class UsageButton : public Component {
public:
    void Init(std::function<void()> clickCallBack); // none: disabled
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Ref<Kit2dUIItem> button;
    Ref<SceneObject> enabledImage, disabledImage;
    std::function<void()> clickCallBack;
};

/// The detail panel's row of buttons that tell what else an item is good for, and lead there.
class CommonDetail_Item : public Component {
public:
    void Show(const ItemGameData* item);
    void HidePopups();
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void ShowItemsCraftedFromThisItem(const std::vector<GiftData>& made);
    void ShowMaterialsOfThisItem(const ItemGameData* item);
    void HideList();

    Ref<UsageButton> materialButton, craftingButton, bingoButton, monsterBookButton;
    Ref<SceneObject> craftableItemListPopup;
    Ref<GiftSlots> craftableItems;
    Ref<Kit2dUIItem> closeListButton;
    Ref<OrvaneUIPopup> makeDetailListPopup; // while it is open
};
