#pragma once
#include "ground/core/FromAbove.h"

#include <functional>
#include <vector>

/// The show of what a draw gave. The callback runs when it is over, and at once if its window can't be opened.
using ShowOfDraw = void(const std::vector<int>& ids, int additionalID, const std::vector<bool>& isTradables,
                        std::function<void()> afterWork);
inline constinit FromAbove<ShowOfDraw> CreateItemGachaUI, CreatePetGachaUI;
