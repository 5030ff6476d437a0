/*
 * Builds a FurnitureATR with id 0 from a list of cells.
 */
#include "ground/data/tables/housing/FurnitureATR.h"

#include <algorithm>

FurnitureATR FurnitureATR::MakeATR(int width, int height, int next_atr_id, const std::vector<int>& cells) {
    FurnitureATR made{0, width, height, next_atr_id, {}};
    // Negative sizes count as 0. Surplus cells are dropped: 3 by 2 keeps 6 of 8.
    const size_t room = static_cast<size_t>(std::max(width, 0)) * std::max(height, 0);
    for (size_t i = 0; i < std::min(room, cells.size()); i++) made.seq.push_back(static_cast<uint8_t>(cells[i]));
    return made;
}
