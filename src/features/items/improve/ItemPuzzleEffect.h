#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class UserItemData;

/// Shows how a socket piece is put into an item: they move together, then the item is shown with its options.
class ItemPuzzleEffect : public OrvaneUIControl {
public:
    using Item = std::shared_ptr<UserItemData>;
    using OrvaneUIControl::Init;
    void Init(Item targetItem, Item puzzle, std::function<void()> afterWork); // afterWork runs when the options appear
    bool OnClickBackBtn() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    static void Put(Ref<CommonSlot>& slot, Ref<SceneObject> holder, const Item& item);
    Routine Appear();
    void ShowResult();

    Item m_targetItem, m_puzzleItem;
    std::function<void()> m_callback;
    bool m_backBtnLock = true; // true until the options appear

    Ref<Kit2dSprite> m_mask;
    Ref<SceneObject> m_itemSlot, m_puzzleSlot, m_resultPopup, m_itemHolder, fireworkHolder;
    Ref<CommonSlot> slotItem, slotPuzzle, slotResult;
    Ref<CustomTextMesh> m_itemName, m_beforeOption, m_afterOption;
    float speed = 0, decreaseSpeed = 0; // world units per second, and the decrease per step
};
