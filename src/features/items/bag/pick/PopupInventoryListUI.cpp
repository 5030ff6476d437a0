#include "features/items/bag/pick/PopupInventoryListUI.h"

#include "engine/Fields.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

COMPONENT(PopupInventoryListUI);

static constexpr int PickItemsText = 260057, UseImprovedText = 263674;

void PopupInventoryListUI::NameFields(Fields& f) {
    BaseInventoryListUI::NameFields(f);
    f("closeButton", closeButton);
    f("Title", title);
}

void PopupInventoryListUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    viewSetting = request.Get<ViewSetting>("VIEW_SETTING");
    onSelectItem = request.Get<OnSelect>("OnSelectItem");
    closeButton->SetActive(viewSetting.showCloseButton);
    const auto name = request.Get<std::string>("name");
    title->SetText(name.empty() ? cText::GetText(PickItemsText) : name);
    Items = [shown = request.GetValue<std::vector<int>>("showItems"),
             taken = request.GetValue<std::vector<int64_t>>("alreadySelectedUserItems")] {
        auto items = OwnData().CharItemInfo.UserItemList();
        std::erase_if(items, [&](const Item& item) {
            return !std::ranges::count(shown, item->m_nItemId()) || std::ranges::count(taken, item->m_nNo);
        });
        return items;
    };
    RefreshItems();
}

Ref<CommonSlot> PopupInventoryListUI::GetSlot(const Item& item) {
    const auto slot = TakeCommonSlot();
    slot->Init(item, Bound(this, [this](Ref<CommonSlot> touched) { OnSelectItem(touched); }));
    slot->SetSelect(viewSetting.showSelectionMark && item == CurrentSelectedItem);
    return slot;
}

std::string PopupInventoryListUI::GetTabName(int) { return title->Text(); }

void PopupInventoryListUI::OnSelectItem(Ref<CommonSlot> slot) {
    if (!onSelectItem) return;
    for (const auto& each : itemSlots) each->SetSelect(viewSetting.showSelectionMark && each == slot);
    const Item item = CurrentSelectedItem = slot->m_Data_Item;
    const auto pick = [told = onSelectItem, item] { told(item); };
    if (item->m_nGrindingCount == 0 && item->m_nEnchantCount < 1) return pick();
    OrvaneUIManager::YesNoPopup(cText::GetText(UseImprovedText), Bound(this, pick));
}

bool PopupInventoryListUI::OnClickBackBtn() {
    return !viewSetting.ignoreBackButton && BaseInventoryListUI::OnClickBackBtn();
}
