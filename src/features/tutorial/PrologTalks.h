#pragma once
#include <array>

/// The talks of the prologue, step by step.
inline constexpr std::array prologTalkID{150000000, 150000008, 150000010, 150000011, 150000017, 150000022, 150000070};
