#pragma once
#include "ground/data/tables/pets/PetGameData.h"
#include "user/items/CharacterItemInfo.h"

/// Which weapons suit a pet.
namespace PetWeaponHelperExtensions {

/// Any weapon suits a pet without a first type.
inline bool ContainWeaponType(const PetGameData& pet, WeaponType type) {
    return pet.m_eWeaponType() == WeaponType::None || pet.m_eWeaponType() == type ||
           (pet.m_eWeaponType_1() != WeaponType::None && pet.m_eWeaponType_1() == type);
}

/// Whether the worn weapon activates one of the pet's two bonuses.
inline bool CanGainWeaponBonus(const PetGameData& pet, const CharacterItemInfo& worn) {
    return worn.CanGainWeaponBonus(pet.m_eWeaponType()) ||
           (pet.m_eWeaponType_1() != WeaponType::None && worn.CanGainWeaponBonus(pet.m_eWeaponType_1()));
}

inline bool HasMultiplyWeaponType(const PetGameData& pet) {
    return pet.m_eWeaponType() != WeaponType::None && pet.m_eWeaponType_1() != WeaponType::None;
}

// The second bonus is only used if the first isn't active.
inline bool EarnsOnlySecond(const PetGameData& pet, const CharacterItemInfo& worn) {
    return CanGainWeaponBonus(pet, worn) && !worn.CanGainWeaponBonus(pet.m_eWeaponType());
}
inline int Get_weapon_type_add_dmg_power(const PetGameData& pet, const CharacterItemInfo& worn) {
    return EarnsOnlySecond(pet, worn) ? pet.weapon_type_add_dmg_power_1 : pet.weapon_type_add_dmg_power;
}
inline std::string Get_WeaponBoundString(const PetGameData& pet, const CharacterItemInfo& worn) {
    return EarnsOnlySecond(pet, worn) ? pet.m_strWeaponBonusString_1() : pet.m_strWeaponBonusString();
}
inline int Get_WeaponBoundPercent(const PetGameData& pet, const CharacterItemInfo& worn) {
    return EarnsOnlySecond(pet, worn) ? pet.m_nWeaponBonusPercent_1() : pet.m_nWeaponBonusPercent();
}

/// The weapon type of the pet itself, depending on the character's weapon.
inline WeaponType GetCandidateWeaponType(const PetGameData& pet, WeaponType charWeaponType) {
    const bool takesSecond = charWeaponType != WeaponType::None && pet.m_eWeaponType_1() == charWeaponType;
    return takesSecond ? charWeaponType : pet.m_eWeaponType();
}

} // namespace PetWeaponHelperExtensions
