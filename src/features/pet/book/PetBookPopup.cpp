/*
 * Shows the pet book as a grid that is filtered by an element tab and a tier tab. CollectPets
 * sorts the visible pets into lists by element and tier once, when the popup wakes. SetDisplay
 * then picks one list for the selected tabs, refills the slots and counts the pets that the
 * account has met. It runs when the screen is set and again on each tab change.
 */
#include "features/pet/book/PetBookPopup.h"

#include "engine/Fields.h"
#include "game/Window.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "user/pets/UserPetData.h"
#include "user/requests/PetInfoPopup.h"
#include "user/saved/SaveDataManager.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(PetBookPopup);

/// In the order of the tier tabs. The element tabs are in the order of AttributeType, starting with water.
static constexpr int Tiers[] = {1, 2, 3, 4, 91, 92};

void PetBookPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scrollableArea", scrollableArea);
    f("petCountTMesh", petCountTMesh);
    f("emptyText", emptyText);
    f("typeMenuToggleButtonGroup", typeMenuToggleButtonGroup);
    f("gradeMenuToggleButtonGroup", gradeMenuToggleButtonGroup);
}

void PetBookPopup::OnWake() {
    CollectPets();
    for (const auto& tabs : {typeMenuToggleButtonGroup, gradeMenuToggleButtonGroup})
        tabs->OnChange.Add(this, [this](auto) { SetDisplay(); });
}

void PetBookPopup::SetScreen(const OpenRequest&) { SetDisplay(); }

// Appends to the lists without clearing them, so a second call would show the pets twice.
void PetBookPopup::CollectPets() {
    std::map<int, const PetGameData*> lowest; // by pet group
    for (const PetGameData* pet : PetDataManager::Instance()->GetVisablePetList()) {
        const PetGameData*& first = lowest[pet->m_nGroupId];
        // The strict comparison keeps the earlier pet when two share the lowest grade, so one pet
        // stands for each group.
        if (!first || pet->m_nGrade < first->m_nGrade) first = pet;
    }
    // keeps the table's order for equal grades
    for (const PetGameData* pet : PetDataManager::Instance()->GetVisablePetList())
        if (lowest[pet->m_nGroupId] == pet) pets[{pet->m_nAttributeType, pet->Tier->Key}].push_back(pet);
    for (auto& [place, list] : pets) std::ranges::stable_sort(list, std::greater(), &PetGameData::m_nGrade);
}

void PetBookPopup::SetDisplay() {
    // Tab indexes start at 0 and elements at 1, so the first tab gives element 1.
    const int element = typeMenuToggleButtonGroup->SelectedIndex() + 1;
    // Without a selected tier tab the first tier is used. A combination without pets gets an empty
    // list from the map, which shows the empty text below.
    const auto& shown = pets[{element, Tiers[std::max(0, gradeMenuToggleButtonGroup->SelectedIndex())]}];
    const std::map<int16_t, uint8_t>& met = SaveDataManager::Instance()->petBookDic;
    int count = 0;
    RefillSlots(*scrollableArea, slots, static_cast<int>(shown.size()), [&](CommonSlot& slot, int index) {
        const PetGameData* pet = shown[static_cast<size_t>(index)];
        const bool isMet = met.contains(static_cast<int16_t>(pet->m_nId));
        // Counted while the slots are filled, so the count text has to be set after the refill.
        count += isMet;
        slot.Init(pet, [pet](Ref<CommonSlot>) { PetInfoPopup::Open(*pet); });
        slot.SetMask(!isMet);
    });
    emptyText->Object().SetActive(shown.empty());
    petCountTMesh->SetText(Format("{0}/{1}", count, shown.size()));
}

void PetBookPopup::OnDestroy() {
    ReleaseSlots(slots);
    OrvaneUIPopup::OnDestroy();
}
