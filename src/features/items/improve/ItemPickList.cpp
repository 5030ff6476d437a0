#include "features/items/improve/ItemPickList.h"

#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/lists/SlotListUI.h"

void ShowItemsToPick(SlotListUI& list, const std::function<bool(const UserItemData&)>& fits,
                     std::function<void(std::shared_ptr<UserItemData>)> onPick, int tabText) {
    constexpr int rowLength = 5;
    std::vector<SlotListUI::Data> shown;
    for (const auto& item : OwnData().CharItemInfo.UserItemList())
        if (item->m_Data && fits(*item)) shown.push_back(std::make_shared<UserItemSlot>(item));
    const int rows = (static_cast<int>(shown.size()) + rowLength - 1) / rowLength;
    list.SetTabViews({cText::GetText(tabText)});
    list.SetEmptyNotificationSetting(true, cText::GetText(RefusalTexts::NothingFits), false, "");
    list.SetShowingSlots(shown, std::max(LeastItemSlots, rows * rowLength));
    list.onClickSlot = [&list, onPick = std::move(onPick), marked = SlotListUI::Data()](const auto& slot) mutable {
        const auto owned = std::dynamic_pointer_cast<UserItemSlot>(slot);
        if (!owned) return;
        if (marked) list.ChangeSelection(marked, false);
        marked = slot;
        list.ChangeSelection(marked, true);
        onPick(owned->ItemData);
    };
}
