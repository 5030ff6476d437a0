#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <vector>

class BingoDataManager;
struct BinggoPanData;

BingoDataManager& Bingo();

/// The current bingo board as it stands: 25 cells row by row, and ten lines, of which the first five are the rows.
/// There are none without a board of this size.
struct BingoBoard {
    static constexpr int Size = 5, Cells = Size * Size, Lines = 2 * Size;

    BingoBoard(); // reads it
    std::vector<const BinggoPanData*> cells;
    GiftData wholeReward;
    std::vector<GiftData> lineRewards; // by line

    bool IsThere() const { return !cells.empty(); }
    static bool IsFilled(int cell);
    static bool IsComplete(int line);
    static bool IsRewarded(int line);
    static int CompleteLines();
    static bool CanClaimWhole(); // it is full, and its reward not claimed

    /// Counts the lines whose reward waits, for the badge over the field.
    static void CheckRewardableAll();
};
