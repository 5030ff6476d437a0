#pragma once
#include "ground/data/db/Record.h"

/// The chance of a socket enchant. The rows with the same Id are for the socket's levels, starting at 0.
struct ItemProbData {
    int Id, SplitValue, TabOrder;
    int Weight; // the chance in hundredths of a percent
    static constexpr const char* TableName = "ItemProbTableData";
    NAMED_COLUMNS("id, split_value, tab_order, weight", Id, SplitValue, TabOrder, Weight)
};
