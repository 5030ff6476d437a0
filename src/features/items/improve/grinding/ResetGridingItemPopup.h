#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class SlotListUI;
class UserItemData;

struct Window_Item_Reset_Griding : UICreateData {
    explicit Window_Item_Reset_Griding(std::shared_ptr<UserItemData> resetItem) : resetItem(std::move(resetItem)) {}
    std::shared_ptr<UserItemData> resetItem;
};

/// Lets the player choose the worn-out item to use the reset item on.
class ResetGridingItemPopup : public OrvaneUIPopup {
public:
    using Item = std::shared_ptr<UserItemData>;
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void OnSelectItem(const Item& item);
    void OnConfirmButton();

    Item targetItem, resetItem;
    Ref<SlotListUI> slotListUI;
    Ref<SceneObject> targetSelectScene, confirmScene;
    Ref<CustomTextMesh> currentGridingTMesh, currentGridingCountTMesh;
    Ref<CommonButton> btnConfirm;
};
