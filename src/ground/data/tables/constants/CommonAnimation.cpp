/*
 * Builds the full clip name for a weapon and job by joining a prefix from CommonAnimation with the
 * tag from GetAppendTag. The run, second idle and battle idle functions differ only in that
 * prefix, so a changed tag reaches all three at once.
 */
#include "ground/data/tables/constants/CommonAnimation.h"

namespace Constants {

// The job only chooses between two variants, and each test names one job: OHS gives "Ohs_Kni" for
// KNIGHT and "Ohs_Tpk" for whatever else is passed, even WARRIOR.
std::string CommonAnimation::GetAppendTag(WeaponType weapon, JobBaseType job) {
    using enum JobBaseType;
    switch (weapon) {
    case WeaponType::OHS: return job == KNIGHT ? "Ohs_Kni" : "Ohs_Tpk";
    case WeaponType::Mace: return "Blw_Kni";
    case WeaponType::Knuckle: return "Knu";
    case WeaponType::THS: return job == WARRIOR ? "Ths_Wor" : "Ths_War";
    case WeaponType::Spear: return job == WARRIOR ? "Spr_Wor" : "Spr_War";
    case WeaponType::Staff: return job == WIZARD ? "Stf_Mag" : "Stf_Scr";
    case WeaponType::Dagger: return job == WIZARD ? "Shs_Mag" : "Shs_Scr";
    case WeaponType::Bow: return job == EXPLORER ? "Bow_Exp" : "Bow_Tre";
    case WeaponType::CrossBow: return job == EXPLORER ? "Crs_Exp" : "Crs_Tre";
    case WeaponType::DualBlade: return "Dhs";
    case WeaponType::Guitar: return "Gui";
    case WeaponType::Gun: return "Gun";
    // Weapon types without a case still get a tag, so their run clip becomes "Std_Run_non".
    default: return "non";
    }
}

std::string GetRunAnimationName(WeaponType weapon, JobBaseType job) {
    return CommonAnimation::runString + CommonAnimation::GetAppendTag(weapon, job);
}

std::string GetIdle2AnimationName(WeaponType weapon, JobBaseType job) {
    return CommonAnimation::idleString2 + CommonAnimation::GetAppendTag(weapon, job);
}

std::string GetBattleIdleAnimationName(WeaponType weapon, JobBaseType job) {
    return CommonAnimation::BattleIdleString + CommonAnimation::GetAppendTag(weapon, job);
}

} // namespace Constants
