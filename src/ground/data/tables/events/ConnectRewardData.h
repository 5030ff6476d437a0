#pragma once
#include "ground/data/db/Record.h"

/// A reward of the dice board that staying connected pays for.
struct ConnectRewardData {
    int connect_id;
    int connect_type; // 1: a cell of the board; 2: the reward for a lap
    int pos;
    int reward_type, reward_id, reward_size;
    ALL_COLUMNS(connect_id, connect_type, pos, reward_type, reward_id, reward_size)
};
