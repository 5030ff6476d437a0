#pragma once
#include <algorithm>
#include <memory>

/// A number for each tile: `grid(column, row)`. Outside of the grid, reading gives 0 and writing does nothing. Copies
/// share their cells.
class ATRGrid {
public:
    ATRGrid() = default;
    ATRGrid(int columnCount, int rowCount)
        : columns(std::max(columnCount, 0)), rows(std::max(rowCount, 0)), cells(new int[size_t(columns) * rows]()) {}

    int Columns() const { return columns; }
    int Rows() const { return rows; }
    bool Contains(int x, int y) const { return x >= 0 && x < columns && y >= 0 && y < rows; }
    int operator()(int x, int y) const { return Contains(x, y) ? cells[size_t(x) * rows + y] : 0; }
    void Set(int x, int y, int value) {
        if (Contains(x, y)) cells[size_t(x) * rows + y] = value;
    }

private:
    int columns = 0, rows = 0;
    std::shared_ptr<int[]> cells;
};
