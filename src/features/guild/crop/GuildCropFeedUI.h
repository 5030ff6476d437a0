#pragma once
#include "features/items/bag/pick/BaseInventoryListUI.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CountStauts;
class GuildCropFeedUI;
class Kit2dSprite;
class UserItemData;

/// The player's items for the crop: fruit, or accelerants that make it ripen sooner. The popup next to this list uses
/// the selected item, and has the tabs for both kinds. The list and the popup open and close together.
class GuildCropInventoryListUI : public BaseInventoryListUI<std::shared_ptr<UserItemData>> {
public:
    using Item = std::shared_ptr<UserItemData>;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest&) override {} // Init already shows the first tab
    void Close() override;

protected:
    void OnChangeView(int tabIndex) override;
    void OnSelectItem(Ref<CommonSlot> slot) override;
    Ref<CommonSlot> GetSlot(const Item& item) override;
    std::string GetTabName(int index) override;

private:
    Ref<GuildCropFeedUI> feedUI;
    Item selected;
};

class GuildCropFeedUI : public OrvaneUIPopup {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(int tab)> OnChange; // called when the tab has changed or the item was used
    void SetItem(const Item& item);        // null clears the selection

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void ShowTotals(int count);
    void ShowTab();
    void Confirm();
    void UseFruits();
    void UseAccerants();

    Item userItemData;
    int count = 1;
    Ref<Kit2dUIToggleButtonGroup> tab;
    Ref<SceneObject> slotPosition, chosen, hint; // chosen: details of the item; hint: shown if there is none
    Ref<CommonSlot> slot;
    Ref<CustomTextMesh> itemName, effectDesc, inputCount, totalEffectDesc, gainPointDesc;
    Ref<Kit2dSprite> effectIcon, totalEffectIcon;
    Ref<CountStauts> countStauts; // hidden for items that are used one at a time
};
