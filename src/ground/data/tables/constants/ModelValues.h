/*
 * Gives character models a scale for each window, from 25 to 85, and the fade, turn and outline
 * values for selecting a character. Windows with equal scales, such as the costume inventory and
 * social motions with 40, still have separate constants, so one can change without the other.
 */
#pragma once

/// Sizes and positions of character models in windows.
namespace Constants {

inline constexpr float uiCharBuildScale_BeautyShop_CosmeticInventory = 85;
inline constexpr float uiCharBuildScale_BeautyShop_CostumeInventory = 40;
inline constexpr float uiCharBuildScale_CharacterSelectWindow = 50;
inline constexpr float uiCharBuildScale_DungeonWaitingRoomPlayerSlot = 38;
inline constexpr float uiCharBuildScale_FriendDetailPopup = 25;
inline constexpr float uiCharBuildScale_ItemInventory = 35;
inline constexpr float uiCharBuildScale_SocialMotion = 40;

namespace CharacterSelectValues {
inline constexpr float D_MODEL_FADE_TIME = 0.3f;
inline constexpr float D_MODEL_ROTATE_TIME = 0.15f;
inline constexpr float D_MODEL_FADE_SCALE = 0.4f;
inline constexpr float D_MODEL_OUTLINE_THICKNESS = 0.2f;
} // namespace CharacterSelectValues

} // namespace Constants
