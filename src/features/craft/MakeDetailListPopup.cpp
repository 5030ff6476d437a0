/*
 * Lists the materials of each recipe that makes a given item, one recipe per page. SetScreen
 * unpacks the request and passes the item to InitByData, which loads the recipes and shows the
 * first page through Turn. The next and previous buttons also end in Turn, which refills the same
 * rows for each page.
 */
#include "features/craft/MakeDetailListPopup.h"

#include "features/travel/PlaceDetailPopup.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "user/requests/Window_Make_Detail.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/MaterialSlotViewStrategy.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(MakeDetailSlot);
COMPONENT(MakeDetailListPopup);

// A material.

void MakeDetailSlot::NameFields(Fields& f) {
    f("m_CommonSlotPos", m_CommonSlotPos);
    f("m_textItemName", m_textItemName);
    f("m_textNeedCount", m_textNeedCount);
    f("m_btnPlaceDetail", m_btnPlaceDetail);
    f.Action("OnClickPlaceDetail", &MakeDetailSlot::OnClickPlaceDetail);
}

void MakeDetailSlot::Init(const MakeData::MaterialInfo& material) {
    // A group stands for several items, so it has no single item to point to. Its name then comes
    // from nameID, and the button for places is hidden.
    m_ItemData = material.IsGroup ? nullptr : ItemDataManager::Instance()->GetItemData(material.itemID);
    SlotIn(m_CommonSlot, m_CommonSlotPos)
        .Init(CommonSlot::Showable(std::make_shared<MaterialSlotViewStrategy>(material, std::any())));
    m_CommonSlot->FitTo(48);
    m_textItemName->SetText(m_ItemData ? m_ItemData->m_strName : cText::GetText(material.nameID, "TEXT_ERROR"));
    m_textNeedCount->SetText(Format("{0:n0}", material.requiredCount));
    m_btnPlaceDetail->Object().SetActive(m_ItemData != nullptr);
}

void MakeDetailSlot::OnClickPlaceDetail() {
    // Reached only with an item, as Init hides the button otherwise.
    OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>(m_ItemData));
}

void MakeDetailSlot::OnDestroy() { ReleaseSlot(m_CommonSlot); }

// Popup.

void MakeDetailListPopup::NameFields(Fields& f) {
    PanelPopup::NameFields(f);
    f("rows", rows);
    f("m_btnMoveNext", m_btnMoveNext);
    f("m_btnMovePrev", m_btnMovePrev);
    f("m_textPage", m_textPage);
    f.Action("OnClickNext", &MakeDetailListPopup::OnClickNext);
    f.Action("OnClickPrev", &MakeDetailListPopup::OnClickPrev);
}

void MakeDetailListPopup::SetScreen(const OpenRequest& data) { InitByData(RequestAs<Window_Make_Detail>(data).m_Data); }

void MakeDetailListPopup::InitByData(const ItemGameData* item) {
    // No item gives an empty list, which closes the popup just like an item without recipes.
    makeDataList = item ? MakeDataManager::Instance()->GetMakeDataListToCraft(item->m_nId) : decltype(makeDataList)();
    currentMakeDataListIndex = 0;
    // Turn needs at least one recipe: with none, `last` would be -1 and the range for clamp would
    // be invalid.
    if (makeDataList.empty()) return ClosePanel();
    Turn(0);
}

// Turn(0) just redraws. With three recipes, Turn(1) from index 0 shows "2/3" and both arrows,
// while Turn(-1) at index 0 stays on the first page.
void MakeDetailListPopup::Turn(int pages) {
    const int last = static_cast<int>(makeDataList.size()) - 1;
    currentMakeDataListIndex = std::clamp(currentMakeDataListIndex + pages, 0, last);
    m_btnMovePrev->SetActive(currentMakeDataListIndex > 0);
    m_btnMoveNext->SetActive(currentMakeDataListIndex < last);
    m_textPage->SetText(Format("{0}/{1}", currentMakeDataListIndex + 1, last + 1));
    const auto& materials = makeDataList[static_cast<size_t>(currentMakeDataListIndex)]->materialInfos;
    for (size_t i = 0; i < rows.size(); ++i) {
        // Rows are reused between pages, so those beyond the material count must be hidden or they
        // would show materials of the previous page.
        rows[i]->Object().SetActive(i < materials.size());
        if (i < materials.size()) rows[i]->Init(materials[i]);
    }
}
