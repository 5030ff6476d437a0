/*
 * Counts down the seconds until a pet has experience to collect. StartUpgrade sets the time,
 * Update lowers it step by step but never below zero, and ResetEXPTimer begins the next round if
 * the pet can still gain a level.
 */
#include "features/pet/growth/PetUpgradeTimer.h"

#include "engine/Clock.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "user/pets/UserPetData.h"

int PetUpgradeTimer::Period() { return BasisDataManager::Instance()->GetInt(BasisType::HOUSE_PET_GET_EXP_PER_MIN); }

PetUpgradeTimer::PetUpgradeTimer(std::shared_ptr<UserPetData> pet) : petData(pet), seq(pet->m_nSeq) {}

bool PetUpgradeTimer::IsUpgradable() const { return petData && petData->m_nLevel() < petData->m_nMaxLevel(); }

void PetUpgradeTimer::StartUpgrade(int remainingSeconds) {
    IsUpgrading = true;
    isNoticed = false;
    remainUpgradeTime = static_cast<float>(remainingSeconds);
}

void PetUpgradeTimer::Update() {
    if (!IsUpgradable()) {
        remainUpgradeTime = static_cast<float>(expGetTime);
        return;
    }
    const int before = RemainTime();
    remainUpgradeTime = std::max(0.f, remainUpgradeTime - Clock::FixedStep());
    // Fractions are cut off: 60.0 to 59.98 signals 59, but 59.98 to 59.96 signals nothing.
    if (RemainTime() != before) onTimeChanged(RemainTime());
}

void PetUpgradeTimer::ResetEXPTimer() {
    isNoticed = false;
    IsUpgrading = IsUpgradable();
    if (IsUpgrading) StartUpgrade();
}
