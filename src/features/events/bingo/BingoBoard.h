#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <vector>

class BingoDataManager;
struct BinggoPanData;

BingoDataManager& Bingo();

/// The current state of the bingo board: 25 cells, row by row, and ten lines, of which the first five are rows. Empty
/// if there is no board of this size.
struct BingoBoard {
    static constexpr int Size = 5, Cells = Size * Size, Lines = 2 * Size;

    BingoBoard(); // reads the current state
    std::vector<const BinggoPanData*> cells;
    GiftData wholeReward;
    std::vector<GiftData> lineRewards; // indexed by line

    bool IsThere() const { return !cells.empty(); }
    static bool IsFilled(int cell);
    static bool IsComplete(int line);
    static bool IsRewarded(int line);
    static int CompleteLines();
    static bool CanClaimWhole(); // whether the board is full and the reward for this hasn't been claimed

    /// Counts the lines with unclaimed rewards, for the badge on the HUD.
    static void CheckRewardableAll();
};
