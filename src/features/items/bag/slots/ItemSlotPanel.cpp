/*
 * Fills one row of the item book with the visible items and sizes the row to fit them.
 */
#include "features/items/bag/slots/ItemSlotPanel.h"

#include "engine/Fields.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/slots/lists/CommonSlotPanel.h"

COMPONENT(ItemSlotPanel);

void ItemSlotPanel::NameFields(Fields& f) {
    f("room", room);
    f("m_CommonSlotPanel", m_CommonSlotPanel);
    f("m_textTitle", m_textTitle);
    f("m_spriteTitle", m_spriteTitle);
}

void ItemSlotPanel::Init(std::vector<const ItemGameData*> ItemDataList, CommonSlot::OnSlot ClickEvent,
                         int coll_size_count) {
    std::erase_if(ItemDataList, [](const ItemGameData* item) { return !item->visable; });
    m_CommonSlotPanel->Init(ItemDataList, std::move(ClickEvent), coll_size_count);
    // The size comes from the slot panel, so it must be read after the panel has been filled.
    room->size = m_CommonSlotPanel->GetAddSize();
    // The first visible item names the row. If none is visible, the title keeps its previous text.
    if (!ItemDataList.empty()) m_textTitle->SetText(ItemDataList[0]->m_strName);
}

void ItemSlotPanel::SetTitle(bool bValue) { m_spriteTitle->SetActive(bValue); }
