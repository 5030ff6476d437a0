#pragma once
#include "data/tables/pets/PetGameData.h"

/// Which weapons a pet goes with.
namespace PetWeaponHelperExtensions {

/// One without a first type goes with all.
inline bool ContainWeaponType(const PetGameData& pet, WeaponType type) {
    return pet.m_eWeaponType() == WeaponType::None || pet.m_eWeaponType() == type ||
           (pet.m_eWeaponType_1() != WeaponType::None && pet.m_eWeaponType_1() == type);
}

} // namespace PetWeaponHelperExtensions
