#pragma once
#include "ground/data/db/Record.h"

/// A cell of a bingo board, or the reward for a line (binggo_x or binggo_y is 0) or for the whole board (both are 0).
struct BinggoPanData {
    int id;                           // for a cell: (binggo_y - 1) * 5 + binggo_x
    int group_id;                     // the board
    std::string start_date, end_date; // first and last day of the board
    int binggo_x, binggo_y;           // column and row, from 1
    int collect_type, collect_id, collect_size;
    int cash; // price for filling the cell without collecting
    int reward_type, reward_id, reward_size;
    ALL_COLUMNS(id, group_id, start_date, end_date, binggo_x, binggo_y, collect_type, collect_id, collect_size, cash,
                reward_type, reward_id, reward_size)
};
