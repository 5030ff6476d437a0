#pragma once
#include "ground/core/Hook.h"

#include <functional>
#include <vector>

/// Shows the results of a draw. The callback runs when the show is over, or immediately if its window can't be opened.
using ShowOfDraw = void(const std::vector<int>& ids, int additionalID, const std::vector<bool>& isTradables,
                        std::function<void()> afterWork);
inline constinit Hook<ShowOfDraw> CreateItemGachaUI, CreatePetGachaUI;
