/*
 * Lays out pooled slots in one line inside a scroll area and passes taps on to onSlotClicked. Show
 * replaces the previous slots, and Hide gives them back to the pool.
 */
#include "user/slots/lists/OrvaneSlotUIItem.h"

#include "engine/Pixels.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(OrvaneSlotUIItem);

void OrvaneSlotUIItem::NameFields(Fields& f) {
    InPixels(f, "slotSize", slotSize);
    InPixels(f, "space", space);
    f("scroll", scroll);
    f("direction", direction);
}

void OrvaneSlotUIItem::Show(const std::vector<CommonSlot::Showable>& slotList, int wholeSlotCount) {
    const auto pool = SlotPoolManager::Instance();
    const auto slotTemplate = CommonSlotTemplate();
    // The cast relies on Right (0) and Down (1) having the numbers of the matching axes.
    const auto axis = static_cast<Axes>(direction);
    const CommonSlot::Callback<CommonSlot::Showable> touched =
        Bound(this, [this](CommonSlot::Showable data) { OnSlotClicked(data); });
    const int filled = static_cast<int>(slotList.size());

    scroll->SetContentLength(0);
    pool->MemorizeInstanceList(showingSlotList);
    // Three items with a wholeSlotCount of 5 make five slots, the last two with null data. The
    // default of -1 adds none.
    for (int i = 0; i < std::max(filled, wholeSlotCount); i++) {
        const auto slot = showingSlotList.emplace_back(pool->GetInstance(slotTemplate));
        slot->SetParent(&Object());
        scroll->AddScrollItem(&slot->Object(), axis, slotSize, i, space.y, 1, space.x);
        slot->Init(i < filled ? slotList[i] : nullptr, touched);
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
    }
    pool->RemoveMemorizeList(slotTemplate);
}

void OrvaneSlotUIItem::Hide() {
    if (showingSlotList.empty()) return;
    // The pool may already be destroyed when OnDestroy calls this.
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(showingSlotList);
}

void OrvaneSlotUIItem::OnSlotClicked(CommonSlot::Showable data) {
    // Calls a copy, so the handler may replace onSlotClicked while it runs.
    if (const auto callback = onSlotClicked) callback(data);
}
