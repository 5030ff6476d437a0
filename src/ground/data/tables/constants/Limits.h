#pragma once

/// Fixed numbers of the game.
namespace Constants {

// Characters.
inline constexpr int SecondJobAdvanceLevel = 40;
inline constexpr int MaxMana = 999;
inline constexpr int MaxFury = 999;
inline constexpr int FuryRegenTimer = 2;
inline constexpr int RegenLimitMana = 25;
inline constexpr int RegenLimitFury = 14;
inline constexpr int BasicSpeed = 3;
inline constexpr int BasicCritDamage = 50;
inline constexpr float HP_POTION_CHARGE_TIME = 1800.0f;
inline constexpr int HP_POTION_CHARGABLE_COUNT = 5;
inline constexpr int FEVER_GAUGE_MAX = 500;
inline constexpr int SkillExtraDataLimit = 3;
int MaxLevel(); // from the basis table

// Items and pets.
inline constexpr int MAX_PUZZLE_OPTION_COUNT = 3;
inline constexpr int MAX_PET_GRADE_BASIC = 6;
inline constexpr int D_MAT_PET_GROUP = 2000;
inline constexpr int MAX_ITEM_ENCHANT_COUNT = 10;
inline constexpr int MAX_ITEM_GRINDING_COUNT = 5;

// The field.
inline constexpr int MAX_HIDDEN_PORTAL_COUNT = 32;
inline constexpr int MonsterAggroLimit = 8; // if more monsters than this fight the player, others don't attack on sight
inline constexpr float PixelsPerUnit = 100;
inline constexpr float Degree2RadianConstant = 0.017453292f;
inline constexpr float OutlineWidth = 0.015f;
inline constexpr float DEFAULT_ZOOM_FACTOR = 1.0f;
inline constexpr float playerZOffset = -5.0f;
inline constexpr float enemyZOffset = -4.0f;
inline constexpr float petZOffset = -3.0f;
inline constexpr float portalZOffset = -2.0f;
inline constexpr float npcZOffset = -1.0f;

// Ids and points.
inline constexpr int D_BEAUTYSHOP_TAP_TYPE_SOCIAL = 61;
inline constexpr int PVPBASEPOINT = 10;
inline constexpr int TOOLTIP_DB_START = 99000;
inline constexpr int TOOLTIP_DB_END = 99009;
inline constexpr int MapEventLanguageBaseNum = 1000000;

} // namespace Constants
