#pragma once
#include <cstddef>

/// Differs once something has come to the playing character's items or gone, a count has changed, or something was put
/// on or taken off. For windows that count materials: see `Follow`.
size_t OwnBagState();
