/*
 * Moves common slots between the pool and the lists that show them. Both refills tell the pool
 * about the old slots first, so that it can reuse them while new ones are taken, and afterwards
 * let go of those left over. The release functions give slots back for good.
 */
#include "user/slots/lists/SlotGrid.h"

#include "engine/Pixels.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/slots/CommonSlot.h"

Ref<CommonSlot> TakeCommonSlot() { return SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate()); }

CommonSlot& SlotIn(Ref<CommonSlot>& slot, Ref<SceneObject> place) {
    // Later calls return the same slot and ignore `place`.
    if (!slot) {
        slot = TakeCommonSlot();
        slot->SetParent(place);
    }
    return *slot;
}

void RefillSlotGrid(Kit2dUIScrollableArea& scroll, std::vector<Ref<CommonSlot>>& slots, int count, Vector2 cell,
                    const std::function<Ref<CommonSlot>(int)>& make) {
    constexpr int columns = 5;
    constexpr float gap = 1.1f;
    const auto pool = SlotPoolManager::Instance();
    // Decided before the loop, which may change `cell`: if it is zero, the size of the first slot
    // becomes the cell for all, and no slot is scaled.
    const bool fit = cell.x > 0;
    pool->MemorizeInstanceList(slots);
    scroll.SetContentLength(0);
    for (int i = 0; i < count; ++i) {
        const auto slot = make(i);
        if (cell.x == 0) cell = slot->GetAddSize();
        slot->SetParent(scroll.contentContainer); // the slot also gets the layer of its new parent
        // FitTo expects pixels, while `cell` is in world units.
        if (fit) slot->FitTo(cell.x * PixelsPerUnit);
        scroll.AddScrollItem(&slot->Object(), Axes::YAxis, cell, i, gap, columns, gap);
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
        slots.push_back(slot);
    }
    pool->RemoveMemorizeList(CommonSlotTemplate());
}

void RefillSlots(Kit2dUIScrollableArea& area, std::vector<Ref<CommonSlot>>& slots, int count,
                 const std::function<void(CommonSlot&, int)>& fill) {
    const auto pool = SlotPoolManager::Instance();
    pool->MemorizeInstanceList(slots);
    for (int i = 0; i < count; i++) {
        const auto slot = slots.emplace_back(TakeCommonSlot());
        slot->SetParent(area.contentContainer);
        fill(*slot, i);
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
    }
    pool->RemoveMemorizeList(CommonSlotTemplate());
    area.SetValue(0);
}

void ReleaseSlots(std::vector<Ref<CommonSlot>>& slots) {
    // Drops empty references first, so ReleaseSlot may be called for a slot that was never taken.
    std::erase(slots, nullptr);
    if (slots.empty()) return;
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(slots);
}

void ReleaseSlot(Ref<CommonSlot>& slot) {
    // Empties the caller's reference, so that the next SlotIn takes a new slot.
    std::vector slots{std::exchange(slot, nullptr)};
    ReleaseSlots(slots);
}
