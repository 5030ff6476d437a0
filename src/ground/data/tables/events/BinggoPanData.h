#pragma once
#include "ground/data/db/Record.h"

/// A cell of a bingo board or, where binggo_x or binggo_y is 0, the reward for a line.
struct BinggoPanData {
    int id;                           // of a cell: row * 5 + column + 1
    int group_id;                     // the board
    std::string start_date, end_date; // its first and last day
    int binggo_x, binggo_y;           // column and row, from 1
    int collect_type, collect_id, collect_size;
    int cash; // the price of filling the cell without collecting
    int reward_type, reward_id, reward_size;
    ALL_COLUMNS(id, group_id, start_date, end_date, binggo_x, binggo_y, collect_type, collect_id, collect_size, cash,
                reward_type, reward_id, reward_size)
};
