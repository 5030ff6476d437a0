/*
 * Gives the director and its effects one set of names for cameras, curves, effects, alerts and
 * pointers, and one callback type. BattleDisplay inherits the struct, which is why the names can
 * be reached through it. It holds no state.
 */
#pragma once
#include <functional>

/// Enums shared by BattleDisplay and its effects. Write them as BattleDisplay::AnimCurveType.
struct DirectorTypes {
    using Action = std::function<void()>;

    // Overlays.cpp treats every value other than MAIN as UI, so a third camera would need changes
    // there.
    enum class eOrvaneCameraType : int { MAIN, UI };
    enum class AnimCurveType : int {
        CONSTANT_ZERO, CONSTANT_ONE, LINEAR, INVERTED_LINEAR, EXPONENTIAL, INVERTED_EXPONENTIAL, LOGARITHMIC,
        INVERTED_LOGARITHMIC, TRIANGULAR, INVERTED_TRIANGULAR, GAUSSIAN, INVERTED_GAUSSIAN, POSITIVE_SKEW,
        NEGATIVE_SKEW, FREE_VIBRATION,
    };
    enum class eBD_EffectType : int {
        NONE, CAMERA_ZOOM, CAMERA_MOVE, CAMERA_ROTATE, SHAKE, SHAKE_UI, SHAKE_OBJ, CHANGE_MAP_COLOR, FADE, FLASH, HIT,
        CONTROL_TIME_SCALE, BALCK_BG, IMAGE_POPUP, ONSCREEN_POINTER, OFFSCREEN_POINTER, BOSS_APPEAR, SHAKE_OFFSET,
        ONSCREEN_ALERT, HIGHLIGHT_3D, HIGHLIGHT_2D, VIBRATOR_SERVICE, CAMERA_TRANSFORM,
    };
    /// The causes of a shake, most important first.
    enum class eShakeType : int { NONE, PLAYER_DEAD, MONSTER_SKILL, PLAYER_SKILL, PLAYER_ATTACK };
    enum class eScreenAlertType : int {
        NONE, WARNING, DUNGEON_ENTER, DUNGEON_SUCCESS, DUNGEON_FAIL, RAID_BOSS, FEVER_TIME, BOSS_SKILL_USE,
        BOSS_SKILL_CANCEL_SUCCESS, DUNGEON_ENTER_TYPE0, DUNGEON_ENTER_TYPE1, DUNGEON_ENTER_TYPE2, DUNGEON_BOSS,
        EPIC_BOSS, HOTTIME,
    };
    /// The kinds of pointers. The values are sprite ids.
    enum class eScreenPointerType : int {
        // The entries after FINGER count on from 543, so AUTO_POINTER is 544 and RED is 551. An
        // entry inserted between them would shift the sprite ids of those that follow.
        NONE = 0, FINGER = 543, AUTO_POINTER, QUEST_POINTER, QUEST_ICON, RAID_POINTER, RAID_ICON, GREEN, YELLOW, RED,
    };
    // The values are a quarter turn apart, counterclockwise from DOWN.
    enum class ePointerDirection : int { DOWN = 0, RIGHT = 90, UP = 180, LEFT = 270 };
    enum class ePointerAnimation : int { NONE, CLOUD_MOVE, TWEEN_SCALE, BLINK };
};
