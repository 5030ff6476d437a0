#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class GiftSlots;
class Kit2dUIItem;
class OrvaneUIPopup;
struct ItemGameData;

/// A button that can't be tapped, and looks disabled, while it has no callback.
class UsageButton : public Component {
public:
    void Init(std::function<void()> clickCallBack); // disabled without a callback
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Ref<Kit2dUIItem> button;
    Ref<SceneObject> enabledImage, disabledImage;
    std::function<void()> clickCallBack;
};

/// The detail panel's row of buttons that show what else an item can be used for, and take the player there.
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
    Ref<OrvaneUIPopup> makeDetailListPopup; // null while closed
};
