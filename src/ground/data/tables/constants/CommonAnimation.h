/*
 * Holds the clip names as compile-time strings and declares the functions that complete some of
 * them. A name is either whole and used as it stands, or a prefix that becomes a clip name once
 * GetAppendTag has supplied the weapon and job part. Run, second idle and battle idle have a
 * function that does the joining; for the other prefixes the caller joins the two parts. The
 * arrays are inline, so every source file that includes them shares one definition.
 */
#pragma once
#include "ground/core/ValueSets.h"

#include <string>

/// The animation clips of the character models.
namespace Constants {

namespace CommonAnimation {

// Names that end in "_" are followed by the tag for weapon and job.
inline constexpr char idleString[] = "Std_Idle_";
inline constexpr char idleString2[] = "Std_Idle2_";
// The "All" names are complete and carry a side instead of a tag; appending one would give a
// different name.
inline constexpr char IdleRightString[] = "Std_Idle_All_R";
inline constexpr char IdleLeftString[] = "Std_Idle_All_L";
inline constexpr char BattleIdleString[] = "Std_BattleIdle_";
inline constexpr char runString[] = "Std_Run_";
inline constexpr char jumpDownString[] = "Std_JumpDown_";
inline constexpr char jumpUpString[] = "Std_JumpUp_";
// Ladder and rope clips are whole names, so they don't vary with the weapon or job.
inline constexpr char ladderIdleString[] = "Std_LadderIdle";
inline constexpr char ladderUpString[] = "Std_LadderUp";
inline constexpr char ladderDownString[] = "Std_LadderDown";
inline constexpr char ropeIdleString[] = "Std_RopeIdle";
inline constexpr char ropeUpString[] = "Std_RopeUp";
inline constexpr char ropeDownString[] = "Std_RopeDown";
inline constexpr char horizontalRopeMoveString[] = "Std_HorizontalRopeMove";
inline constexpr char horizontalRopeIdleString[] = "Std_HorizontalRopeIdle";
inline constexpr char damageString[] = "Std_State_Damage";
inline constexpr char knockDownString[] = "Std_KnockDown";
inline constexpr char PetEnchantString[] = "Std_Enchant_P";
inline constexpr char PetEnchantSuccessString[] = "Std_Enchant_Success_P";
inline constexpr char PetEnchantFailString[] = "Std_Enchant_Fail_P";
// The three steps mirror the pet set above; only the last letter, W instead of P, tells the two
// sets apart.
inline constexpr char WeaponEnchantString[] = "Std_Enchant_W";
inline constexpr char WeaponEnchantSuccessString[] = "Std_Enchant_Success_W";
inline constexpr char WeaponEnchantFailString[] = "Std_Enchant_Fail_W";
inline constexpr char stunString[] = "Std_State_Stun";
inline constexpr char freezeString[] = "Std_State_Freezing";
inline constexpr char sleepString[] = "Std_State_Silp";
inline constexpr char leftRotationString[] = "";
inline constexpr char rightRotationString[] = "";
inline constexpr char dieEndString[] = "Std_Die_End";
inline constexpr char dieUpString[] = "Std_Die_Up";
inline constexpr char dieDownString[] = "Std_Die_Down";
// In the value the number comes before the side, the reverse of the constant's name:
// MiningStringL2 is "Std_Gather_Mining_2_L".
inline constexpr char MiningStringL1[] = "Std_Gather_Mining_1_L";
inline constexpr char MiningStringL2[] = "Std_Gather_Mining_2_L";
inline constexpr char MiningStringR1[] = "Std_Gather_Mining_1_R";
inline constexpr char MiningStringR2[] = "Std_Gather_Mining_2_R";
inline constexpr char LoggingStringL1[] = "Std_Gather_Logging_1_L";
inline constexpr char LoggingStringL2[] = "Std_Gather_Logging_2_L";
inline constexpr char LoggingStringR1[] = "Std_Gather_Logging_1_R";
inline constexpr char LoggingStringR2[] = "Std_Gather_Logging_2_R";
inline constexpr char FishingString1[] = "Std_Gather_Fishing_1";
inline constexpr char FishingString2[] = "Std_Gather_Fishing_2";
// Digging and drilling have one clip per side, where mining and logging have two.
inline constexpr char DiggingStringL[] = "Std_Gather_shovel_1_L";
inline constexpr char DiggingStringR[] = "Std_Gather_shovel_1_R";
inline constexpr char DrillStringL[] = "Std_Gather_drill_1_L";
inline constexpr char DrillStringR[] = "Std_Gather_drill_1_R";
inline constexpr char HerbString1[] = "Std_Gather_Herbs_1";
inline constexpr char HerbString2[] = "Std_Gather_Herbs_2";
// GetSocialMotionBaseData lists this and the next five in the same order, so its id 0 gives
// "social_std_0001" and id 5 gives "social_std_0006".
inline constexpr char strSocial_Greeting[] = "social_std_0001";
inline constexpr char strSocial_Smile[] = "social_std_0002";
inline constexpr char strSocial_Sadness[] = "social_std_0003";
inline constexpr char strSocial_Rage[] = "social_std_0004";
inline constexpr char strSocial_Enjoyment[] = "social_std_0005";
inline constexpr char strSocial_Dance_1[] = "social_std_0006";
// Stands outside the numbered series, and no id of GetSocialMotionBaseData leads to it.
inline constexpr char strSocial_Dance_DUO[] = "cha_social_add_a";

std::string GetAppendTag(WeaponType weapon, JobBaseType job);

} // namespace CommonAnimation

// For example, OHS and KNIGHT give "Std_Run_Ohs_Kni".
std::string GetRunAnimationName(WeaponType weapon, JobBaseType job);
std::string GetIdle2AnimationName(WeaponType weapon, JobBaseType job);
std::string GetBattleIdleAnimationName(WeaponType weapon, JobBaseType job);

} // namespace Constants
