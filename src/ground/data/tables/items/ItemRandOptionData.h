#pragma once
#include "ground/data/db/Record.h"

struct OptionGameData;
template <class Row, class K> class RowRange; // Table.h

enum class E_FIXED_TYPE : int { None = 0, Random = 1, FixedSelect = 2, FixedRandom = 3 };

/// One of the options that items of a group can get.
struct ItemRandOptionData {
    int item_rand_option_id; // the group
    int option_id;           // if option_fix is 1: the id of another group
    int option_fix;
    ALL_COLUMNS(item_rand_option_id, option_id, option_fix)

    const OptionGameData* OptionData() const;
    bool IsFixed() const { return option_fix == 1; }
    RowRange<ItemRandOptionData, int64_t> GetAdditionalRandOptionList() const; // the options of that other group
    E_FIXED_TYPE GetFixedType() const;
};
