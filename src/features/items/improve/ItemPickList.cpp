#include "features/items/improve/ItemPickList.h"

#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "game/user/items/UserItemData.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/lists/SlotListUI.h"
#include "ground/ui/widgets/slots/UserItemSlot.h"

void ShowItemsToPick(SlotListUI& list, const std::function<bool(const UserItemData&)>& fits,
                     std::function<void(std::shared_ptr<UserItemData>)> onPick) {
    constexpr int TabText = 262163, RowLength = 5, LeastSlots = 20;
    std::vector<SlotListUI::Data> shown;
    for (const auto& item : OwnData().CharItemInfo.UserItemList())
        if (item->m_Data && fits(*item)) shown.push_back(std::make_shared<UserItemSlot>(item));
    const int rows = (static_cast<int>(shown.size()) + RowLength - 1) / RowLength;
    list.SetTabViews({cText::GetText(TabText)});
    list.SetShowingSlots(shown, std::max(LeastSlots, rows * RowLength));
    list.onClickSlot = [onPick = std::move(onPick)](const SlotListUI::Data& slot) {
        if (const auto owned = std::dynamic_pointer_cast<UserItemSlot>(slot)) onPick(owned->ItemData);
    };
}
