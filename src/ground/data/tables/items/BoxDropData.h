#pragma once
#include "ground/data/db/Record.h"

/// What a treasure box yields with one kind of key.
struct BoxDropData {
    int id;        // the box's m_nItemUpgradeId
    int key_index; // the key's grade, its m_nGroupId: 1 gold, 2 silver, 3 bronze
    int elly_min, elly_max, exp_min, exp_max;
    int drop_list_id, drop_list_id1, drop_list_id2;
    int lid; // text id of what it yields
    ALL_COLUMNS(id, key_index, elly_min, elly_max, exp_min, exp_max, drop_list_id, drop_list_id1, drop_list_id2, lid)

    int64_t BoxAndKey() const { return PairKey(id, key_index); }
};
