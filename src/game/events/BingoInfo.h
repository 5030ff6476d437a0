#pragma once
#include <array>
#include <set>
#include <utility>

class GSObject;

/// The account's bingo board, as last sent by the server.
class BingoInfo {
public:
    static constexpr int Rows = 7, Columns = 8, Full = 255; // the largest board; the count of a complete cell
    bool isInitialized = false;

    void Init(const GSObject& board);
    /// Row and column, from 0, of a cell in the table.
    static std::pair<int, int> IdToRowCol(int id) { return {(id - 1) / 5, (id - 1) % 5}; }
    static bool IsInSafezone(int id);

    int GetRegisterCount(int id) const; // 0 if outside the board
    void SetRegisterCount(int id, int more);
    void SetBoard(int id) { SetRegisterCount(id, Full); } // marks the cell as complete

    // Rewards are for lines. Lines count from 1, and 0 means all: (0, 2) is the second column, (0, 0) the whole board.
    bool IsAlreadyGetReward(int row, int col) const { return claimed.contains({row, col}); }
    void SetRewarded(int row, int col) { claimed.emplace(row, col); }

private:
    std::array<std::array<uint8_t, Columns>, Rows> registered{};
    std::set<std::pair<int, int>> claimed;
};
