#pragma once
#include "features/items/bag/pick/BaseInventoryListUI.h"

class UserItemData;

/// Lets the player pick an owned item, as a material or a gift. It stays open: whoever opened it closes it.
///     const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVENTORY_LIST);
///     request->Put("showItems", std::vector<int>{4001});                  // the ids that may be picked
///     request->Put("alreadySelectedUserItems", std::vector<int64_t>{});   // the serial numbers that may not
///     request->Put("OnSelectItem", PopupInventoryListUI::OnSelect([](auto item) { ... }));
///     request->Put("name", std::string("Any Leather Armour"));            // the heading, if not "Items"
class PopupInventoryListUI : public BaseInventoryListUI<std::shared_ptr<UserItemData>> {
public:
    using Item = std::shared_ptr<UserItemData>;
    using OnSelect = std::function<void(Item)>;
    struct ViewSetting { // under "VIEW_SETTING"
        bool showCloseButton = true, ignoreBackButton = false, showSelectionMark = true;
    };
    Item CurrentSelectedItem; // the one touched last

    /// After a change of the bag.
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
