#pragma once
#include <array>
#include <set>
#include <utility>

class GSObject;

/// The account's bingo board, as the server last told of it.
class BingoInfo {
public:
    static constexpr int Rows = 7, Columns = 8, Full = 255; // that fit into the reply
    bool isInitialized = false;

    void Init(const GSObject& board);
    /// The cell of a row of the table, from 0.
    static std::pair<int, int> IdToRowCol(int id) { return {(id - 1) / 5, (id - 1) % 5}; }
    static bool IsInSafezone(int id);

    int GetRegisterCount(int id) const; // 0 outside the board
    void SetRegisterCount(int id, int more);
    void SetBoard(int id) { SetRegisterCount(id, Full); } // whatever it asks for

    // Rewards go by line, from 1, with 0 for the other way: (0, 2) is the second column's, (0, 0) that of the whole
    // board.
    bool IsAlreadyGetReward(int row, int col) const { return claimed.contains({row, col}); }
    void SetRewarded(int row, int col) { claimed.emplace(row, col); }

private:
    std::array<std::array<uint8_t, Columns>, Rows> registered{};
    std::set<std::pair<int, int>> claimed;
};
