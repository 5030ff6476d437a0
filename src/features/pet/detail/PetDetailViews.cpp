/*
 * Fills three detail pages for an owned pet: its element, its combo partner and its set. The pages
 * read the pet's table row, so that row must exist. The combo and set pages compare it with the
 * pets that are equipped now, through WornOfGroup and ShowKind. Both take common slots when they
 * first have something to show, reuse them for later pets and give them back in Release.
 */
#include "features/pet/detail/PetDetailViews.h"

#include "engine/Fields.h"
#include "game/Window.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(Pet_Detail_Attribute);
COMPONENT(Pet_Detail_Combo);
COMPONENT(Pet_Detail_Set);

// Element.

void Pet_Detail_Attribute::NameFields(Fields& f) {
    f("attributeDescFont", attributeDescFont);
    f("attributeArrows", attributeArrows);
}

void Pet_Detail_Attribute::Show(std::shared_ptr<UserPetData> pet) {
    static constexpr int texts[] = {0, 262665, 262664, 262666, 262667, 262668}; // indexed by AttributeType
    const size_t element = pet->m_PetData()->m_nAttributeType;
    Object().SetActive(true);
    // An element outside the table clears the text instead of keeping the previous pet's.
    attributeDescFont->SetText(element > 0 && element < std::size(texts) ? cText::GetText(texts[element]) : "");
    // The arrow at index 0 belongs to element 1, so element 3 highlights the arrow at index 2.
    for (size_t i = 0; i < attributeArrows.size(); i++)
        attributeArrows[i]->SetSprite(element == i + 1 ? "c_window_73" : "c_window_72");
}

// Combos and sets: the pets that the hero has equipped are bright.

static const PetGameData* WornOfGroup(int group) {
    // Compares groups rather than pet ids, so an equipped pet of another grade also counts.
    // Equipped pets without table data are passed over.
    for (const auto& pet : AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList())
        if (pet->m_PetData() && pet->m_PetData()->m_nGroupId == group) return pet->m_PetData();
    return nullptr;
}

static void ShowKind(CommonSlot& slot, const PetGameData& kind, const CommonSlot::OnSlot& onClick) {
    const PetGameData* worn = WornOfGroup(kind.m_nGroupId);
    // Shows the equipped pet of the group if there is one, so the slot can have another grade than
    // the kind that was asked for. Otherwise the kind itself is shown dimmed, with its base icon.
    slot.Init(worn ? worn : &kind, onClick);
    if (!worn) slot.SetBasePetIcon();
    slot.SetMask(!worn);
}

// The caller owns the slot and must give it back through ReleaseSlots.
static Ref<CommonSlot> SlotAt(Ref<SceneObject> place) {
    const auto slot = TakeCommonSlot();
    slot->SetParent(place);
    slot->Object().SetLocalPosition({});
    return slot;
}

void Pet_Detail_Combo::NameFields(Fields& f) {
    f("existGO", existGO);
    f("unexistGO", unexistGO);
    f("currPetSlotPos", currPetSlotPos);
    f("comboPetSlotPos", comboPetSlotPos);
    f("comboTMesh", comboTMesh);
    f("comboBonusTMesh", comboBonusTMesh);
}

void Pet_Detail_Combo::Show(std::shared_ptr<UserPetData> pet) {
    constexpr int sideBySideText = 262867;
    const PetGameData& kind = *pet->m_PetData();
    // Despite the field's name, its value is looked up as a group id, and the first pet of that
    // group stands for the partner.
    const auto partners = PetDataManager::Instance()->GetPetDataByGroupID(kind.m_nNextComboPetId);
    // 0 means that there is no partner, and an id whose group has no pets is treated the same way.
    const bool exists = kind.m_nNextComboPetId != 0 && partners.begin() != partners.end();
    Object().SetActive(true);
    existGO->SetActive(exists);
    unexistGO->SetActive(!exists);
    if (!exists) return;
    // The order matters: the first slot is for the pet and the second for its partner.
    if (slots.empty()) slots = {SlotAt(currPetSlotPos), SlotAt(comboPetSlotPos)};
    const auto describe = [](Ref<CommonSlot> slot) {
        // Describes the pet that the slot shows at the time of the touch, which may be the
        // equipped one from ShowKind.
        if (slot->m_Data_Pet)
            DescribedUI::Instance()->ShowDescribed(GiftType::PET, slot->m_Data_Pet->m_nId, 1, slot->Object().Position(),
                                                   true);
    };
    ShowKind(*slots[0], kind, describe);
    const PetGameData& partner = *partners.begin();
    ShowKind(*slots[1], partner, describe);
    // The table holds tenths of a percent, and the division drops the rest: 155 gives 15. A value
    // below 10 gives 0, which leaves the text blank.
    const int percent = kind.m_nNextComboDamage / 10;
    comboTMesh->SetText(percent > 0 ? FilledText(sideBySideText, {{"{percent}", percent}}) : "");
    comboBonusTMesh->SetText(kind.m_sComboBuffOption());
}

void Pet_Detail_Combo::Release() { ReleaseSlots(slots); }

void Pet_Detail_Set::NameFields(Fields& f) {
    f("existGO", existGO);
    f("unexistGO", unexistGO);
    f("pSetTMesh", pSetTMesh);
    f("pSetDescriptsTMesh", pSetDescriptsTMesh);
    f("petSlotGOs", petSlotGOs);
}

void Pet_Detail_Set::Show(std::shared_ptr<UserPetData> pet) {
    constexpr int setNameText = 262682, reachedText = 262683, notReachedText = 262684;
    const int set = pet->m_PetData()->m_nSetTableId;
    std::vector<const SetTableData*> rows;
    // Set 0 means no set, so the table isn't asked and the page shows its empty state.
    if (set != 0)
        for (const SetTableData& row : BuffDataManager::Instance()->GetSetTableData(set)) rows.push_back(&row);
    Object().SetActive(true);
    existGO->SetActive(!rows.empty());
    unexistGO->SetActive(rows.empty());
    if (rows.empty()) return;

    const auto& kinds = PetDataManager::Instance()->GetPetSetList(set);
    int worn = 0;
    // Counts by pet id, so another grade counts only if it is in the set's list itself. Two
    // equipped pets of the same kind count as two.
    for (const auto& each : AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList())
        worn += static_cast<int>(std::ranges::count(kinds, each->m_nId, &PetGameData::m_nId));
    pSetTMesh->SetText(FilledText(setNameText, {{"{set_name}", rows[0]->set_name}}));
    for (size_t i = 0; i < pSetDescriptsTMesh.size(); i++) {
        pSetDescriptsTMesh[i]->Object().SetActive(i < rows.size());
        if (i >= rows.size()) continue;
        const OptionGameData* option = BuffDataManager::Instance()->GetOptionData(rows[i]->set_option_index);
        // The row's position decides: the first bonus needs two equipped pets, the second three.
        // With worn = 2, row 0 is reached and row 1 is not.
        const bool isReached = worn >= static_cast<int>(i) + 2;
        pSetDescriptsTMesh[i]->SetText(FilledText(
            isReached ? reachedText : notReachedText,
            {{"{set_count}", rows[i]->set_count}, {"{option_name}", option ? option->GetOptionString(false) : ""}}));
    }
    if (petSlots.empty())
        for (const auto& place : petSlotGOs) petSlots.push_back(SlotAt(place));
    // Places beyond the set's size get an empty slot, so pets of a larger set shown before don't
    // remain.
    for (size_t i = 0; i < petSlots.size(); i++) {
        if (i < kinds.size()) ShowKind(*petSlots[i], *kinds[i], [](Ref<CommonSlot> slot) { slot->ShowToolTip(-1); });
        else petSlots[i]->Init_TempSlot();
    }
}

// Hides both the content and the empty state, but leaves the page's own object and its slots
// alone.
void Pet_Detail_Set::Hide() {
    existGO->SetActive(false);
    unexistGO->SetActive(false);
}

void Pet_Detail_Set::Release() { ReleaseSlots(petSlots); }
