/*
 * Lets the player feed chosen pets to a target and moves a gauge to the level this would give.
 * Toggle changes the choice and starts the motion, ShowMaterials works out the goal in destiny,
 * and OnFixedStep brings shown closer to it. Both are levels with a fraction, so 12.35 means level
 * 12 and a gauge at 35%.
 */
#include "features/pet/growth/PetFeedingUI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/pets/PetGrowthFormulas.h"
#include "user/pets/UserPetData.h"

void PetFeedingUI::NameFields(Fields& f) {
    PetGrowthUI::NameFields(f);
    f("gauge", gauge);
}

// Materials.

bool PetFeedingUI::CheckMaterial(const UserPetData& pet) const {
    return !pet.IsLocked() && !pet.IsEquipped() && !pet.IsUsedForHousing() && pet.m_PetData()->Can(MaterialUse());
}

// Grade 4 and above is rare in each edition. Below that the tier decides: an R pet counts as rare
// in Halden_Japan only, a UR pet only elsewhere.
static bool IsRare(const PetGameData& pet) {
    if (pet.m_nGrade >= 4) return true;
    if (Project::currentType() == ProjectType::Halden_Japan) return pet.Tier == Tier::R || pet.Tier == Tier::SR;
    return pet.Tier == Tier::UR || pet.Tier == Tier::LR;
}

void PetFeedingUI::SelectMaterial(const Pet& pet) {
    // Taking a pet out needs no question and comes before the level check, or a choice that
    // reaches the last level could not be undone.
    if (std::ranges::count(materials, pet)) return Toggle(pet);
    if (destiny >= static_cast<float>(LastLevel())) return TellBriefly(RefusalTexts::NoMore);
    ConfirmUse(*pet, IsRare(*pet->m_PetData()), Bound(this, [this, pet] { Toggle(pet); }));
}

void PetFeedingUI::Toggle(const Pet& pet) {
    if (IsBusy() || !target) return;
    const bool isNew = std::erase(materials, pet) == 0;
    if (isNew && std::ssize(materials) >= PetGrowth::MostMaterials) return TellBriefly(RefusalTexts::NoMore);
    if (isNew) materials.push_back(pet);
    listUI->SelectPet(pet, isNew);
    isRunning = true;
    RepaintMaterials();
}

void PetFeedingUI::ShowMaterials() {
    int exp = 0;
    for (const Pet& pet : materials) exp += Gives(*pet);
    for (size_t i = 0; i < places.size(); i++) {
        const bool isTaken = i < materials.size();
        places[i]->HideCounter();
        places[i]->slot->SetActive(isTaken);
        if (!isTaken) continue;
        // The pet is passed by value: Toggle erases it from materials and still uses it
        // afterwards, so a reference into that list would no longer point to it.
        const auto takeOut = [this](Pet pet) {
            if (!DoubleTap::IsSecondHalf()) Toggle(pet); // the second tap would hit the next pet, which has moved here
        };
        places[i]->slot->Init(materials[i], CommonSlot::Callback<Pet>(Bound(this, takeOut)));
        places[i]->slot->SetEnchant(true);
    }
    destiny = target ? std::min(Reaches(exp), static_cast<float>(LastLevel())) : 0;
}

// Gauge.

// the gauge's text truncates, so avoid 0.99999
void PetFeedingUI::ShowGauge(float value) { gauge->SetValue(value + 0.0001f); }

void PetFeedingUI::ShowTarget() {
    PetGrowthUI::ShowTarget();
    isRunning = false;
    shown = target ? std::min(Reaches(0), static_cast<float>(LastLevel())) : 0;
    shownLevel = target ? Level() : 0;
    gauge->Object().SetActive(target != nullptr);
    ShowGauge(target ? Unfed() : 0);
}

// Measured from Level() and not by fmod: with shown at 12 and the level still 11, the gauge is
// full instead of empty.
float PetFeedingUI::Unfed() const { return std::min(shown - static_cast<float>(Level()), 1.f); }

void PetFeedingUI::OnFixedStep() {
    if (!isRunning) return;
    // Each step covers a share of the remaining way, 4% at a step of 0.02 seconds, so shown would
    // only creep towards destiny. Within 0.01 it is therefore set to it.
    shown = std::lerp(shown, destiny, std::min(2 * Clock::FixedStep(), 1.f));
    float value = std::fmod(shown, 1.f);
    if (std::abs(destiny - shown) <= 0.01f) {
        shown = destiny;
        isRunning = false;
        // At a whole last level the fraction is 0, yet the gauge has to look full. Below it, the
        // fraction is rounded to two places: 0.347 gives 0.35.
        value =
            target && destiny >= static_cast<float>(LastLevel()) ? 1 : std::round(std::fmod(destiny, 1.f) * 100) / 100;
    }
    ShowGauge(value);
    int level = static_cast<int>(shown);
    if (target && !isRunning && materials.empty()) {
        level = Level();
        ShowGauge(Unfed());
    }
    if (target && std::exchange(shownLevel, level) != level) ShowReached(level);
}
