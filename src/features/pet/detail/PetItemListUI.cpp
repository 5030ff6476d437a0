/*
 * Lists the pet weapons from the hero's bag and passes the player's choice to whoever opened the
 * popup. SetScreen filters and sorts the weapons and fills the grid. Touching a weapon runs
 * Choose, which remembers it and fills the description panel, and the equip button then hands it
 * to onUserSelectItem. The popup sends nothing itself and stays open after the choice, so closing
 * it is up to its opener.
 */
#include "features/pet/detail/PetItemListUI.h"

#include "engine/Fields.h"
#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "user/items/UserItemData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(PetItemListUI);

void PetItemListUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scroll", scroll);
    f("descPanel", descPanel);
    f("descPanelSlotPos", descPanelSlotPos);
    f("nameText", nameText);
    f("damageText", damageText);
    f("optionText", optionText);
    f.Action("Equip", &PetItemListUI::OnClickEquipButton);
    f.Action("HideDesc", &PetItemListUI::HideDesc);
}

void PetItemListUI::SetScreen(const OpenRequest&) {
    std::vector<Weapon> weapons;
    for (const Weapon& item : OwnData().CharItemInfo.UserItemList())
        if (item->m_Data && item->m_Data->m_eItemBaseType == ItemBaseType::PET_EQUIP_ITEM) weapons.push_back(item);
    // The stable sort keeps the bag's order among weapons of the same grade.
    std::ranges::stable_sort(weapons, std::greater(), [](const Weapon& item) { return item->m_Data->m_nItemGrade; });
    // Pads the grid with empty slots: 3 weapons give 20 slots, of which 17 are empty, while 25
    // weapons give 25 slots.
    const int count = std::max(defaultSlotCount, static_cast<int>(weapons.size()));
    RefillSlotGrid(*scroll, nowShowingList, count, {}, [&](int index) {
        const auto slot = TakeCommonSlot();
        if (index < std::ssize(weapons))
            slot->Init(weapons[index],
                       CommonSlot::OnSlot(Bound(this, [this](Ref<CommonSlot> touched) { Choose(touched); })));
        else slot->Init_TempSlot();
        return slot;
    });
    // Clears the selection, so a weapon chosen before the refill can't be equipped from the new
    // list.
    HideDesc();
}

void PetItemListUI::Choose(Ref<CommonSlot> slot) {
    // Empty slots hold no item and are passed over; the touched slot is selected and the other
    // weapons are deselected.
    for (const auto& each : nowShowingList)
        if (each->m_Data_Item) each->SetSelect(each == slot);
    chosen = slot->m_Data_Item;
    descPanel->SetActive(true);
    // The panel's slot is taken at the first choice and then reused.
    if (descPanelSlot.empty()) {
        descPanelSlot = {TakeCommonSlot()};
        descPanelSlot[0]->SetParent(descPanelSlotPos);
        descPanelSlot[0]->Object().SetLocalPosition({});
    }
    descPanelSlot[0]->Init(chosen);
    nameText->SetText(chosen->m_Data->m_strName);
    damageText->SetText(FilledText(ValueTexts::Attack, {{"{value}", chosen->m_nAverageDamageOrDefence()}}));
    // Shows just the first option, and clears the text for a weapon without options.
    optionText->SetText(chosen->HasOption() ? chosen->m_BasicOptionDataList[0].m_strOption() : "");
}

void PetItemListUI::HideDesc() {
    chosen = nullptr;
    descPanel->SetActive(false);
    for (const auto& each : nowShowingList)
        if (each->m_Data_Item) each->SetSelect(false);
}

void PetItemListUI::OnClickEquipButton() {
    // A copy, so the weapon stays valid during the callback even if that clears the choice.
    const Weapon wanted = chosen;
    if (wanted && onUserSelectItem) onUserSelectItem(wanted);
}

void PetItemListUI::OnDestroy() {
    // Both groups of slots are borrowed, so they go back before the popup is torn down.
    ReleaseSlots(nowShowingList);
    ReleaseSlots(descPanelSlot);
    OrvaneUIPopup::OnDestroy();
}
