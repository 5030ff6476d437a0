/*
 * Draws the two kinds of slots in the costume book: rows of the list, and slots for what the
 * figure wears. Both keep what they were last given and pass taps on to callbacks that came with
 * it, so they decide nothing about wearing themselves. A row needs SetData before it can be
 * tapped, while an equip slot may be empty.
 */
#include "features/costume/older/CostumeBookSlots.h"

#include "game/Window.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(CostumeBookListSlot);
COMPONENT(CostumeBookEquipSlot);

// A null item also goes through Init, and the slot is then hidden, so the icon of an earlier item
// doesn't stay visible.
static void Show(Ref<CommonSlot>& slot, const Ref<SceneObject>& place, const ItemGameData* item) {
    SlotIn(slot, place).Init(item);
    slot->FitTo(50);
    slot->SetActive(item != nullptr);
}

// List entry.

void CostumeBookListSlot::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("selectEdgeSprite", selectEdgeSprite);
    f("selectBackSprite", selectBackSprite);
    f("itemName", itemName);
    f("slotBtn", slotBtn);
    f("setBtn", setBtn);
    f("infoBtn", infoBtn);
}

void CostumeBookListSlot::OnWake() {
    slotBtn->OnClick.Add(this, [this] {
        const CostumeBookEntry touched = data; // copied, since the callback reuses this row
        touched.onClick(*touched.item);
    });
    setBtn->Init(this, [this] {
        const CostumeBookEntry touched = data;
        touched.setEvent(*touched.item);
    });
    // The item is read at the time of the tap, so the window shows the costume that the row holds
    // by then.
    infoBtn->Init(
        this, [this] { OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(data.item, false)); });
}

void CostumeBookListSlot::SetData(const CostumeBookEntry& entry) {
    data = entry;
    Show(slot, slotPos, data.item);
    itemName->SetText(data.item->m_strName);
    selectBackSprite->SetSprite(data.isSelect ? "card_chosen" : "card");
    selectEdgeSprite->SetActive(data.isSelect);
    // Set id 0 means that the costume has no set to try on.
    setBtn->SetBlock(data.item->m_nSetTableId == 0);
}

void CostumeBookListSlot::SetDescribed(const std::string& text) {
    SimpleDescribedUI::Instance()->Show(text, infoBtn->Object().Position() + Vector3{0, 0, -10},
                                        SimpleDescribedUI::ShowingAnchor::MiddleRight, false);
}

// Equipped costumes.

void CostumeBookEquipSlot::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("slotBtn", slotBtn);
    f("close", close);
}

void CostumeBookEquipSlot::OnWake() {
    slotBtn->OnClick.Add(this, &CostumeBookEquipSlot::OnClickSlot);
    // The close button does the same as a tap on the slot.
    close->OnClick.Add(this, &CostumeBookEquipSlot::OnClickSlot);
}

void CostumeBookEquipSlot::OnClickSlot() {
    // An empty slot has no callback either, and calling an empty std::function would throw.
    if (data) onClick(*data);
}

void CostumeBookEquipSlot::Init(const ItemGameData* item, std::function<void(const ItemGameData&)> newOnClick) {
    data = item;
    onClick = std::move(newOnClick);
    Show(slot, slotPos, item);
    close->Object().SetActive(item != nullptr);
}
