/*
 * Lays out a single row of item slots on a background panel sized to fit them. Init returns the
 * previous slots, takes new ones for at most m_nMaxSlotCount items and then resizes the panel.
 * GetAddSize reads the result, so it needs a preceding Init.
 */
#include "user/slots/lists/CommonSlotPanel.h"

#include "engine/Fields.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(CommonSlotPanel);

void CommonSlotPanel::NameFields(Fields& f) { f("m_spritePanel", m_spritePanel); }

void CommonSlotPanel::Init(const std::vector<const ItemGameData*>& ItemDataList, CommonSlot::OnSlot ClickEvent,
                           int colliderSlotLength) {
    RemoveSlotList();
    const int count = std::min<int>(ItemDataList.size(), m_nMaxSlotCount);
    // A negative length means as many as are shown; otherwise the reported width can differ from
    // the visible row.
    colliderSlotCount = colliderSlotLength < 0 ? count : colliderSlotLength;
    for (int i = 0; i < count; ++i) {
        const auto slot = m_SlotList.emplace_back(TakeCommonSlot());
        slot->Init(ItemDataList[i], ClickEvent);
        slot->SetParent(&Object());
        slot->Object().SetLocalPosition({i * (D_COMMONSLOT_WIDTH + D_COMMONSLOT_MARGIN_WIDTH) / PixelsPerUnit, 0, 0});
        slot->FitTo(0.8f * CommonSlot::D_SLOT_WIDTH);
        // Comes after Init so that NONE replaces any outline chosen there.
        slot->SetFxOutLine(E_OUTLINE_OPTION::NONE);
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
    }
    m_spritePanel->SetDimensions({GetXSize(count), 2 * D_BASIC_MARGIN_HEIGHT + D_COMMONSLOT_HEIGHT});
    const float behind = m_spritePanel->Object().LocalPosition().z;
    // The shift is 0 for one slot and grows with the panel's extra width. The depth is kept.
    m_spritePanel->Object().SetLocalPosition({D_PIXEL_PER_MOVE * (GetXSize(count) - GetXSize(1)), 0, behind});
}

float CommonSlotPanel::GetXSize(int count) {
    return 2 * D_BASIC_MARGIN_WIDTH + count * (D_COMMONSLOT_WIDTH + D_COMMONSLOT_MARGIN_WIDTH) - 1;
}

Vector2 CommonSlotPanel::GetAddSize() const {
    return {GetXSize(colliderSlotCount) / PixelsPerUnit, m_spritePanel->Dimensions().y / PixelsPerUnit};
}

void CommonSlotPanel::RemoveSlotList() { ReleaseSlots(m_SlotList); }
