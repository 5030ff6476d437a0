#pragma once
#include "ground/data/db/Record.h"

/// The chance of a socket enchant. The rows of one Id stand for the socket's levels, from 0.
struct ItemProbData {
    int Id, SplitValue, TabOrder;
    int Weight; // 10000 is certain
    static constexpr const char* TableName = "ItemProbTableData";
    NAMED_COLUMNS("id, split_value, tab_order, weight", Id, SplitValue, TabOrder, Weight)
};
