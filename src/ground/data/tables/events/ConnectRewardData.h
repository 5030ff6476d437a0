#pragma once
#include "ground/data/db/Record.h"

/// A reward on the dice board. Players earn throws by staying connected.
struct ConnectRewardData {
    int connect_id;
    int connect_type; // 1: a cell of the board; 2: the reward for a full lap
    int pos;
    int reward_type, reward_id, reward_size;
    ALL_COLUMNS(connect_id, connect_type, pos, reward_type, reward_id, reward_size)
};
