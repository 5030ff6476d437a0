/*
 * Fills a grid with one pooled slot for each gift. Both Show overloads run the same Fill, where
 * GiftOf turns an entry into the gift that a tap passes to Describe. Clear, which also runs on
 * destruction, returns the slots to the pool.
 */
#include "user/slots/lists/GiftSlots.h"

#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(GiftSlots);

void GiftSlots::NameFields(Fields& f) {
    f("columns", columns);
    f("slotSize", slotSize);
}

static std::optional<GiftData> GiftOf(const GiftData& gift) { return gift; }
// Gives nothing for a null pointer or for goods that aren't a gift; Fill then skips the entry.
static std::optional<GiftData> GiftOf(const Goods& goods) { return goods ? goods->ToGiftData() : std::nullopt; }

static void Describe(const GiftData& gift, const CommonSlot& slot) {
    DescribedUI::Instance()->ShowDescribed(gift, slot.m_btnSlot->m_btnButton->TouchPos(), false);
}

template <class T>
void GiftSlots::Fill(const std::vector<T>& contents) {
    const auto pool = SlotPoolManager::Instance();
    pool->MemorizeInstanceList(slots);
    for (const T& each : contents) {
        const std::optional<GiftData> gift = GiftOf(each);
        if (!gift) continue; // nothing was received
        const auto slot = slots.emplace_back(TakeCommonSlot());
        slot->SetParent(&Object());
        if (slotSize > 0) slot->FitTo(slotSize);
        // The handler keeps its own copy of the gift, as the loop's variables are gone by the time
        // of a tap.
        slot->Init(each, CommonSlot::OnSlot([gift](Ref<CommonSlot> touched) { Describe(*gift, *touched); }));
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
    }
    pool->RemoveMemorizeList(CommonSlotTemplate());
    // With 7 columns, 3 slots give 3 columns and 10 slots give 7.
    Object().Get<Grid>()->columns = std::min<int>(columns, std::ssize(slots)); // centres a short row
}

void GiftSlots::Show(const std::vector<GiftData>& gifts) { Fill(gifts); }
void GiftSlots::Show(const std::vector<Goods>& goods) { Fill(goods); }
void GiftSlots::Clear() { ReleaseSlots(slots); }
void GiftSlots::OnDestroy() { Clear(); }
