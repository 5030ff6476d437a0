#pragma once
#include <array>

/// The talks of the prologue, in order.
enum class PrologStep : int {
    StartScreen, FindingBoss, BossConfront, AfterAttack, KillMonster, AfterUsingPortal, AfterMoveMap, Count,
};
inline constexpr std::array prologTalkID{150000000, 150000008, 150000010, 150000011, 150000017, 150000022, 150000070};
