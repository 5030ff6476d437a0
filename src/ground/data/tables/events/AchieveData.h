#pragma once
#include "ground/data/db/Record.h"

/// An achievement as stored in the table; the game uses AchieveDatas.
struct AchieveData {
    int achieve_id, name_id;
    uint8_t achieve_category;
    int group_id, group_seq, contents_type, count;
    uint8_t gift_type;
    int gift, item_count;
    COLUMNS(achieve_id, name_id, achieve_category, group_id, group_seq, contents_type, count, gift_type, gift,
            item_count)
};
