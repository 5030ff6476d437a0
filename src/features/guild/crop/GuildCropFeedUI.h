#pragma once
#include "features/items/bag/pick/BaseInventoryListUI.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CountStauts;
class GuildCropFeedUI;
class Kit2dSprite;
class UserItemData;

/// What the player has for the crop: fruit, or what makes it ripen sooner. The popup beside it uses the chosen one, and
/// has the tabs for both. They open and close together.
class GuildCropInventoryListUI : public BaseInventoryListUI<std::shared_ptr<UserItemData>> {
public:
    using Item = std::shared_ptr<UserItemData>;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest&) override {} // Init shows the first tab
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
    std::function<void(int tab)> OnChange; // another tab, or the item was used
    void SetItem(const Item& item);        // null: none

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
    Ref<SceneObject> slotPosition, chosen, hint; // the second with all about the item; the third while there is none
    Ref<CommonSlot> slot;
    Ref<CustomTextMesh> itemName, effectDesc, inputCount, totalEffectDesc, gainPointDesc;
    Ref<Kit2dSprite> effectIcon, totalEffectIcon;
    Ref<CountStauts> countStauts; // hidden for what is used one by one
};
