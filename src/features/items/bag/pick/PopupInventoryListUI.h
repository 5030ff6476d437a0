#pragma once
#include "features/items/bag/pick/BaseInventoryListUI.h"

class UserItemData;

/// Lets the player pick an owned item, for example as a material or a gift. The caller must close it.
///     const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVENTORY_LIST);
///     request->Put("showItems", std::vector<int>{4001});                  // item ids to show
///     request->Put("alreadySelectedUserItems", std::vector<int64_t>{});   // serial numbers to leave out
///     request->Put("OnSelectItem", PopupInventoryListUI::OnSelect([](auto item) { ... }));
///     request->Put("name", std::string("Any Leather Armour"));            // optional title, by default "Items"
class PopupInventoryListUI : public BaseInventoryListUI<std::shared_ptr<UserItemData>> {
public:
    using Item = std::shared_ptr<UserItemData>;
    using OnSelect = std::function<void(Item)>;
    struct ViewSetting { // optional entry "VIEW_SETTING" of the request
        bool showCloseButton = true, ignoreBackButton = false, showSelectionMark = true;
    };
    Item CurrentSelectedItem; // the item tapped last

    /// Call this after the bag has changed.
    void RefreshItems() { ChangeInventoryTab(CurrentTab()); }

    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

protected:
    void OnSelectItem(Ref<CommonSlot> slot) override;
    Ref<CommonSlot> GetSlot(const Item& item) override;
    std::string GetTabName(int index) override;

private:
    Ref<SceneObject> closeButton;
    Ref<CustomTextMesh> title;
    ViewSetting viewSetting;
    OnSelect onSelectItem;
};
