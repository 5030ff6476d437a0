#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/db/SQLHelper.h"

/// The area that a piece of furniture covers on one layer: one byte per cell, row by row. Bits 0 to 4 say what the cell
/// is for walking characters (a TILEATR), bit 5 that the piece stands on it, bits 6 and 7 that other things can stand
/// on it.
struct FurnitureATR {
    int id, width, height;
    int next_atr_id; // id of the row for the next layer; 0 on the last one
    Bytes seq;
    COLUMNS(id, width, height, next_atr_id, seq)

    std::vector<int> GetATR() const { return {seq.begin(), seq.end()}; }
    static FurnitureATR MakeATR(int width, int height, int next_atr_id, const std::vector<int>& cells);
};
