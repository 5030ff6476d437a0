#pragma once
#include <cstddef>

/// A value that changes whenever the hero receives, loses, equips or removes an item, or a count changes. For windows
/// that count materials: see `Follow`.
size_t OwnBagState();
