#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/db/SQLHelper.h"

/// The footprint of a piece of furniture on one layer: a byte a cell, row after row. A cell's bits: 0 to 4 what it is
/// to those who walk there (a TILEATR), 5 that the piece rests on it, 6 and 7 that others can stand on it.
struct FurnitureATR {
    int id, width, height;
    int next_atr_id; // its footprint on the next layer; 0 ends the chain
    Bytes seq;
    COLUMNS(id, width, height, next_atr_id, seq)

    std::vector<int> GetATR() const { return {seq.begin(), seq.end()}; }
    static FurnitureATR MakeATR(int width, int height, int next_atr_id, const std::vector<int>& cells);
};
