#pragma once
#include "ground/data/tables/constants/HousingValues.h"

#include <algorithm>
#include <bitset>
#include <vector>

/// A cell of a floor. Rows start at the top.
struct XY {
    int x = 0, y = 0;
    bool operator==(const XY&) const = default;
};

/// A number of neighbouring cells in one row.
struct CellRun {
    XY start;
    int length = 0;
    bool operator==(const CellRun&) const = default;
};

/// A set of cells on a floor. Cells outside of the largest possible floor are ignored.
class CellSet {
public:
    static constexpr int Width = Constants::HousingValues::HouseMaxExpansionWidth;
    static constexpr int Height = Constants::HousingValues::HouseFloorHeight;

    CellSet() = default;
    explicit CellSet(const std::vector<XY>& all) {
        for (const XY cell : all) Add(cell);
    }
    /// All cells between two corners; empty if a minimum is greater than its maximum.
    static CellSet Rectangle(int minX, int maxX, int minY, int maxY) {
        CellSet made;
        for (int y = std::max(minY, 0); y <= std::min(maxY, Height - 1); y++)
            for (int x = std::max(minX, 0); x <= std::min(maxX, Width - 1); x++) made.Add({x, y});
        return made;
    }

    void Add(XY cell) {
        if (IsInside(cell)) cells.set(Place(cell));
    }
    bool Has(XY cell) const { return IsInside(cell) && cells.test(Place(cell)); }
    bool Empty() const { return cells.none(); }
    int Count() const { return static_cast<int>(cells.count()); }

    CellSet operator&(const CellSet& b) const { return CellSet(cells & b.cells); }
    CellSet operator-(const CellSet& b) const { return CellSet(cells & ~b.cells); }
    CellSet& operator|=(const CellSet& b) {
        cells |= b.cells;
        return *this;
    }
    bool operator==(const CellSet&) const = default;

    /// Row by row from the top, each from left to right.
    std::vector<XY> List() const {
        std::vector<XY> all;
        for (const CellRun& run : Runs())
            for (int i = 0; i < run.length; i++) all.push_back({run.start.x + i, run.start.y});
        return all;
    }
    /// The cells as runs, in the same order as List().
    std::vector<CellRun> Runs() const {
        std::vector<CellRun> runs;
        for (size_t at = cells._Find_first(); at < cells.size(); at = cells._Find_next(at)) {
            const XY cell{static_cast<int>(at) % Width, static_cast<int>(at) / Width};
            if (!runs.empty() && runs.back().start.y == cell.y && runs.back().start.x + runs.back().length == cell.x)
                runs.back().length++;
            else runs.push_back({cell, 1});
        }
        return runs;
    }

private:
    using Bits = std::bitset<Width * Height>;
    explicit CellSet(const Bits& cells) : cells(cells) {}
    static bool IsInside(XY cell) { return cell.x >= 0 && cell.x < Width && cell.y >= 0 && cell.y < Height; }
    static size_t Place(XY cell) { return static_cast<size_t>(cell.y) * Width + cell.x; }
    Bits cells;
};
