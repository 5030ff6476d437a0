#pragma once
#include "ground/data/db/Record.h"

enum class eGatherType : int { None = 0, Fishing = 1, Mining = 2, Logging = 3, Herb = 4, Digging = 5, Drill = 6 };

/// A kind of gathering point as stored in the table; the game uses CollectDatas.
struct CollectData {
    int collect_id, collect_name_id;
    uint8_t collect_type;  // an eGatherType
    int collect_cast_time; // in milliseconds
    int collect_map_index;
    int need_collect_item;  // 0: none
    int behemoth_map_index; // the special field that may open when gathering here
    int get_drop_id, get_drop_id1, get_drop_id2, get_drop_id3, get_drop_id4;
    COLUMNS(collect_id, collect_name_id, collect_type, collect_cast_time, collect_map_index, need_collect_item,
            behemoth_map_index, get_drop_id, get_drop_id1, get_drop_id2, get_drop_id3, get_drop_id4)

    int consume_point = 0;
};
