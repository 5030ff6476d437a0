/*
 * Shows an item at a chosen grade and enchantment, with at most one side panel next to it.
 * SetScreen takes the item from the request, and each later grade change goes through ShowGrade,
 * which finds the variant with the same name id and stores it in m_Data_Item_Now. The value text,
 * the visible rows and the side panel all read that pointer, so it must be set before they are
 * updated.
 */
#include "features/items/book/ItemBookDetailPopup.h"

#include "features/items/bag/options/OptionDetailPopup.h"
#include "features/travel/PlaceDetailPopup.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/controls/ValueSelector.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/requests/Window_Make_Detail.h"
#include "user/slots/lists/CommonSlotPanel.h"

COMPONENT(ItemBookDetailPopup);

static constexpr int BookAttackText = 262734, BookDefenceText = 262735, MostEnchants = 10;

static E_BOOK_POPUP_TYPE CalcPopupType(const ItemGameData& item) {
    using enum E_BOOK_POPUP_TYPE;
    // Equipment is tested first, so m_bIsSoul matters only for equipment. Whatever is neither
    // equipment nor costume ends up as ETC_ITEM.
    if (item.IsEquipment()) return item.m_bIsSoul ? SOUL_ITEM : EQUIP_ITEM;
    return item.IsCostume() ? COSTUME_ITEM : ETC_ITEM;
}

void ItemBookDetailPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("m_MainSlotPanel", m_MainSlotPanel);
    f("nameText", nameText);
    f("descriptionText", descriptionText);
    f("optionNameText", optionNameText);
    f("optionValueText", optionValueText);
    f("grade", grade);
    f("enchant", enchant);
    f("rows", rows);
    f("abilityRow", abilityRow);
    f("optionRow", optionRow);
    f("makeButton", makeButton);
    f.Action("ShowMake", &ItemBookDetailPopup::ShowMake);
    f.Action("ShowPlaces", &ItemBookDetailPopup::ShowPlaces);
    f.Action("ShowOptions", &ItemBookDetailPopup::ShowOptions);
}

void ItemBookDetailPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Window_ItemBook_Detail>(data);
    CloseSubPanel();
    const ItemGameData& item = *request.m_Data;
    forceShowing = request.ForceShowing;
    m_nNameID = item.m_nNameId;
    // The selector has to be set before ShowGrade, which reads its value to fill in the item's
    // value text.
    enchant->Set(0, MostEnchants, 0, "+");
    if (!ShowGrade(item.m_nItemGrade)) return ClosePanel();
    // The lookup and front() can't fail here, because ShowGrade has just found an item in this
    // same list.
    const auto& grades = ItemDataManager::Instance()->ItemBookDataGroupDic.at(m_nNameID).m_ItemDataList; // sorted
    grade->Set(grades.front()->m_nItemGrade, grades.back()->m_nItemGrade, item.m_nItemGrade);
    grade->OnChange = [this](int next) {
        // A missing or hidden grade returns false before the page changes. Otherwise an open side
        // panel gets the new item by asking for its own type again.
        if (!ShowGrade(next)) return false;
        if (m_SubPanel) OpenSubPanel(m_eSubPanelType);
        return true;
    };
    enchant->OnChange = [this](int next) {
        if (m_Data_Item_Now->m_eItemBaseType == ItemBaseType::PET_EQUIP_ITEM) return false;
        ShowValue(next);
        return true;
    };
    ShowRows();
}

const ItemGameData* ItemBookDetailPopup::GetItemDataByGrade(int wanted) const {
    const auto& book = ItemDataManager::Instance()->ItemBookDataGroupDic;
    const auto entry = book.find(m_nNameID);
    if (entry == book.end()) return nullptr;
    const auto& items = entry->second.m_ItemDataList;
    const auto found = std::ranges::find(items, wanted, &ItemGameData::m_nItemGrade);
    // Grades are matched by value, not position, so a gap gives null. A hidden item also gives
    // null unless the request set ForceShowing.
    return found != items.end() && ((*found)->visable || forceShowing) ? *found : nullptr;
}

bool ItemBookDetailPopup::ShowGrade(int wanted) {
    const ItemGameData* item = GetItemDataByGrade(wanted);
    if (!item) return false;
    m_Data_Item_Now = item;
    m_MainSlotPanel->Init({item}, {});
    nameText->SetText(item->m_strName);
    descriptionText->SetText(item->m_strDescription);
    ShowValue(enchant->Value());
    m_bMakeable = !MakeDataManager::Instance()->GetMakeDataListToCraft(item->m_nId).empty();
    makeButton->SetActive(m_bMakeable);
    return true;
}

void ItemBookDetailPopup::ShowValue(int enchants) {
    optionNameText->SetText(cText::GetText(m_Data_Item_Now->IsWeapon() ? BookAttackText : BookDefenceText));
    optionValueText->SetText(Format("+{0:n0}", UserItemData::GetMaxValue(m_Data_Item_Now, enchants, 0)));
}

void ItemBookDetailPopup::ShowRows() {
    using enum E_BOOK_POPUP_TYPE;
    // Runs once per SetScreen and not on a grade change, so it relies on all grades of a name id
    // having the same type. A soul item shows both rows, a costume only the option row.
    const E_BOOK_POPUP_TYPE type = CalcPopupType(*m_Data_Item_Now);
    const bool hasValue = type == EQUIP_ITEM || type == SOUL_ITEM;
    rows->SetActive(type != ETC_ITEM);
    abilityRow->SetActive(hasValue);
    enchant->Object().SetActive(hasValue);
    optionRow->SetActive(type == COSTUME_ITEM || type == SOUL_ITEM);
}

// Panels next to the page.

void ItemBookDetailPopup::CloseSubPanel() {
    // The pointer and the type are reset together, because OpenSubPanel compares the type and then
    // reuses whatever the pointer holds.
    CloseAllChildPanel();
    m_SubPanel = nullptr;
    m_eSubPanelType = E_ITEMBOOK_SUBPANEL_TYPE::NONE;
}

static std::shared_ptr<ScreenRequest> RequestFor(E_ITEMBOOK_SUBPANEL_TYPE type, const ItemGameData* item) {
    using enum E_ITEMBOOK_SUBPANEL_TYPE;
    if (type == MAKE_DETAIL) return std::make_shared<Window_Make_Detail>(item);
    if (type == PLACE_DETAIL) return std::make_shared<Window_Place_Detail>(item);
    // Everything else becomes an option request, including NONE, so callers must pass a real type.
    return std::make_shared<Window_Option_Detail>(item);
}

void ItemBookDetailPopup::OpenSubPanel(E_ITEMBOOK_SUBPANEL_TYPE type) {
    using enum E_ITEMBOOK_SUBPANEL_TYPE;
    // Another type replaces the open panel, while the same type keeps it. If the craft panel is
    // open and the new grade has no recipe, the type still matches but m_bMakeable is false, so
    // the panel closes and nothing takes its place.
    if (type != m_eSubPanelType || (type == MAKE_DETAIL && !m_bMakeable)) CloseSubPanel();
    if (type == MAKE_DETAIL && !m_bMakeable) return;
    if (const auto open = As<IPanel>(m_SubPanel)) return open->InitByData(m_Data_Item_Now);
    m_SubPanel = As<OrvaneUIPopup>(OrvaneUIManager::OpenUIControl(RequestFor(type, m_Data_Item_Now)));
    if (!m_SubPanel) return;
    m_eSubPanelType = type;
    AddChildPanel_Right(m_SubPanel);
    // When the panel is closed from its own side, this clears the fields too; otherwise the next
    // grade change would try to update a panel that is gone.
    As<IPanel>(m_SubPanel)->SetCloseEvent(Bound(this, [this] { CloseSubPanel(); }));
}
