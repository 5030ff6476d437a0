#pragma once
#include <cstddef>

/// How far to the right of the hall's base point the newest of so many guests arrives, so that they don't stand in one
/// heap.
constexpr int GuestPlace(size_t guests) { return static_cast<int>(guests % 6) * 48; }
