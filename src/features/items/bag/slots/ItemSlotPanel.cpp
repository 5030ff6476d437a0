#include "features/items/bag/slots/ItemSlotPanel.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(ItemSlotPanel);

void ItemSlotPanel::NameFields(Fields& f) {
    f("m_CommonSlotPanelTemplate", m_CommonSlotPanelTemplate);
    f("m_textTitle", m_textTitle);
    f("m_spriteTitle", m_spriteTitle);
}

void ItemSlotPanel::Init(std::vector<const ItemGameData*> ItemDataList, CommonSlot::OnSlot ClickEvent,
                         int coll_size_count) {
    if (!m_CommonSlotPanel) m_CommonSlotPanel = Instantiate(m_CommonSlotPanelTemplate, Ref(&Object()));
    std::erase_if(ItemDataList, [](const ItemGameData* item) { return !item->visable; });
    m_CommonSlotPanel->Init(ItemDataList, std::move(ClickEvent), coll_size_count);
    m_CommonSlotPanel->Object().SetLocalPosition({0, 0, -0.1f});
    if (!ItemDataList.empty()) m_textTitle->SetText(ItemDataList[0]->m_strName);
}

void ItemSlotPanel::SetTitle(bool bValue) {
    m_textTitle->Object().SetActive(bValue);
    m_spriteTitle->SetActive(bValue);
}
