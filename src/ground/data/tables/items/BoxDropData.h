#pragma once
#include "ground/data/db/Record.h"

/// The contents of a treasure box when it is opened with a certain key.
struct BoxDropData {
    int id;        // m_nItemUpgradeId of the box
    int key_index; // the key's grade (m_nGroupId): 1 gold, 2 silver, 3 bronze
    int elly_min, elly_max, exp_min, exp_max;
    int drop_list_id, drop_list_id1, drop_list_id2;
    int lid; // text id of the contents
    ALL_COLUMNS(id, key_index, elly_min, elly_max, exp_min, exp_max, drop_list_id, drop_list_id1, drop_list_id2, lid)

    int64_t BoxAndKey() const { return PairKey(id, key_index); }
};
