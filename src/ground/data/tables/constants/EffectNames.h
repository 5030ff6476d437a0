/*
 * Gathers the template names for effects, damage text, drops and shadows as compile-time strings,
 * so that code can refer to a constant instead of repeating a literal. The compiler checks the
 * constants but not their contents, so a mistyped value still builds. Constant names and values
 * often follow different patterns, which makes it unwise to derive one from the other.
 */
#pragma once

/// Names of effects, and of other templates that they need.
namespace Constants {

// The three quest-style marks are separate templates; grey is a name of its own, not a tint
// applied to the question mark.
inline constexpr char npcExclamationMarkEffectString[] = "FX_017_Exclamation_mark";
inline constexpr char npcQuestionMarkEffectString[] = "FX_018_Question_mark";
inline constexpr char npcGrayQuestionMarkEffectString[] = "FX_019_Question_Mark_Grey";
// Shares the number 012 with the next name, so the number alone doesn't identify an effect.
inline constexpr char petLevelupEffectString[] = "FX_012_Pet_leve_up";
inline constexpr char petLevelupMaxEffectString[] = "FX_012_Pet_leve_max";
// The numbers aren't padded to one width, "09" here and "012" above, so don't compose these names
// from a number.
inline constexpr char playerLevelUpEffectString[] = "FX_09_Character_Level_up";
inline constexpr char playerFeverEffectString[] = "FX_021_Fever";
inline constexpr char playerConsumeHPEffectString[] = "FX_Potion";
inline constexpr char playerConsumeFoodString[] = "FX_Food";
inline constexpr char playerWalkEffectString[] = "FX_Walk_Jump_Floor";
// The value counts with two digits, "01" and "02", while the constant's name ends in a single one.
inline constexpr char playerJumpEffectString1[] = "FX_Walk_Jump_Burst_01";
inline constexpr char playerJumpEffectString2[] = "FX_Walk_Jump_Burst_02";
inline constexpr char playerTeleportEffectString[] = "FX_07_Teleport";
inline constexpr char enterBehemothEffectString[] = "FX_BehemothEnter";
inline constexpr char ResourceEffectString[] = "FX_Gather_Effect";
inline constexpr char CharacterToggleEffectString[] = "FX_CharSkill_Effect";
inline constexpr char playerDeadEffectString[] = "FX_08_Charactor_Die";
// The gathering constants are named by activity, but some values go by what is gathered: logging
// is "Firewood" and herbs are "Leaf".
inline constexpr char playerLoggingEffectString[] = "FX_Gather_Firewood";
inline constexpr char playerHerbEffectString[] = "FX_Gather_Leaf";
inline constexpr char playerMiningEffectString[] = "FX_Gather_Mining";
inline constexpr char playerDiggingEffectString[] = "FX_Gather_Shoveling";
inline constexpr char playerDrillEffectString[] = "FX_Gather_Drill";
// Damage text uses three templates with a common stem, for data, numbers and images. They lack the
// "FX_" prefix, so a filter on that prefix would miss them.
inline constexpr char damageText_Data_String[] = "DamageText_Data";
inline constexpr char damageText_Num_String[] = "DamageText_Num";
inline constexpr char damageText_Img_String[] = "DamageText_Img";
inline constexpr char itemDrop_String[] = "ItemDropEffect";
inline constexpr char tokenDrop_String[] = "TokenDropEffect";
// Breaks the pattern of the names below, so swapping the last part of an elemental name can't
// produce the normal hit.
inline constexpr char monsterAtk_Normal_String[] = "FX_02_2_yellow";
// The value ends in "Non", not "None"; the other elements here are spelled the same in the
// constant and the value.
inline constexpr char monsterAtk_None_String[] = "FX_02_1_Skill_Non";
inline constexpr char monsterAtk_Water_String[] = "FX_02_1_Skill_Water";
inline constexpr char monsterAtk_Fire_String[] = "FX_02_1_Skill_Fire";
inline constexpr char monsterAtk_Earth_String[] = "FX_02_1_Skill_Earth";
inline constexpr char monsterAtk_Wind_String[] = "FX_02_1_Skill_Wind";
inline constexpr char monsterAtk_Dark_String[] = "FX_02_1_Skill_Dark";
inline constexpr char monsterSkillArea_Circle_String[] = "Monster_Warning_Circle";
inline constexpr char monsterSkillArea_Square_String[] = "Monster_Warning_Square";
inline constexpr char bossStart_String[] = "ME_BossM_Appear";
// The normal and the epic death differ only in the last letter, N or R; the appearance above has
// no such variant.
inline constexpr char bossDead_String[] = "ME_BossM_Death_N";
inline constexpr char epicBossDead_String[] = "ME_BossM_Death_R";
inline constexpr char uiEffectBingoLine[] = "UI_FX_Bingo_Trail";
inline constexpr char uiEffectBingoSpace[] = "UI_FX_Bingo_Smoke";
inline constexpr char uiEffectBingoavAilable[] = "UI_FX_ItemSlot_Bingo";
inline constexpr char uiEffectBaseTarget[] = "UI_FX_UpGrade_Select";
inline constexpr char UI_FX_POPUP_MAIL[] = "UI_FX_Popup_Mail";
inline constexpr char FX_Furniture_Upgrading[] = "FX_Housing_F_Upgrade_I_C";
inline constexpr char FX_Furniture_Upgrading_Side[] = "FX_Housing_F_Upgrade_I_S";
inline constexpr char FX_Furniture_UpgradeFinished[] = "FX_Housing_F_Upgrade_C_C";
inline constexpr char FX_Furniture_UpgradeFinished_Side[] = "FX_Housing_F_Upgrade_C_S";
// Pets have only the state letter, since there is no separate side effect.
inline constexpr char FX_Pet_Upgrading[] = "FX_Housing_P_Upgrade_I";
inline constexpr char FX_Pet_UpgradeFinished[] = "FX_Housing_P_Upgrade_C";
// A template for pool data rather than an effect, as the missing "FX_" prefix shows.
inline constexpr char effectPool_Data_String[] = "EffectPoolData";
inline constexpr char shadowPrefab_String[] = "ShadowPrefab";
inline constexpr char playerResurrectionString[] = "FX_023_Resurrection";
inline constexpr char playerSocialEmoticonEffectString[] = "SocialMotionSlot";
inline constexpr char uiEffectUpgradeUIEffect[] = "UpgradeUIEffect";
inline constexpr char uiEffectGachaUIEffect[] = "GachaUIEffect";
inline constexpr char uiEffectItemPuzzleEffect[] = "ItemPuzzleEffect";

// Effects of a player's hits, by kind of attack and weapon group.
inline constexpr char playerAtk_Normal_1_String[] = "FX_02_1_Cnormal_WG1";
// The last digit is the weapon group, from 1 to 6. It can't be a weapon type value, because the
// weapon names in DisplayNames cover types 1 to 12.
inline constexpr char playerAtk_Normal_2_String[] = "FX_02_1_Cnormal_WG2";
inline constexpr char playerAtk_Normal_3_String[] = "FX_02_1_Cnormal_WG3";
inline constexpr char playerAtk_Normal_4_String[] = "FX_02_1_Cnormal_WG4";
inline constexpr char playerAtk_Normal_5_String[] = "FX_02_1_Cnormal_WG5";
inline constexpr char playerAtk_Normal_6_String[] = "FX_02_1_Cnormal_WG6";
// Skill hits repeat the same six groups: group 4 is "FX_02_1_Cskill_WG4", where a normal hit has
// "FX_02_1_Cnormal_WG4".
inline constexpr char playerAtk_Skill_1_String[] = "FX_02_1_Cskill_WG1";
inline constexpr char playerAtk_Skill_2_String[] = "FX_02_1_Cskill_WG2";
inline constexpr char playerAtk_Skill_3_String[] = "FX_02_1_Cskill_WG3";
inline constexpr char playerAtk_Skill_4_String[] = "FX_02_1_Cskill_WG4";
inline constexpr char playerAtk_Skill_5_String[] = "FX_02_1_Cskill_WG5";
inline constexpr char playerAtk_Skill_6_String[] = "FX_02_1_Cskill_WG6";
// Critical hits complete the grid of three kinds by six groups. A seventh group would need a name
// in each kind.
inline constexpr char playerAtk_Critical_1_String[] = "FX_02_1_Ccritical_WG1";
inline constexpr char playerAtk_Critical_2_String[] = "FX_02_1_Ccritical_WG2";
inline constexpr char playerAtk_Critical_3_String[] = "FX_02_1_Ccritical_WG3";
inline constexpr char playerAtk_Critical_4_String[] = "FX_02_1_Ccritical_WG4";
inline constexpr char playerAtk_Critical_5_String[] = "FX_02_1_Ccritical_WG5";
inline constexpr char playerAtk_Critical_6_String[] = "FX_02_1_Ccritical_WG6";

} // namespace Constants
