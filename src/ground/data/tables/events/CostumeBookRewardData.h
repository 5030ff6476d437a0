#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/items/OptionType.h"

#include <vector>

/// A level of the costume book, with a gift and stat bonuses.
struct CostumeBookRewardData {
    struct Buff {
        int Type, Value;
        ::OptionType OptionType() const { return ::OptionType(Type); }
    };

    int Level;
    int Score; // beauty score needed for this level
    int ItemType, ItemId, ItemNum;
    Buff stored[4]; // unused if the Type is 0
    NAMED_COLUMNS("level, score, item_type, item_id, item_num, buff_type_01, buff_value_01, buff_type_02, "
                  "buff_value_02, buff_type_03, buff_value_03, buff_type_04, buff_value_04",
                  Level, Score, ItemType, ItemId, ItemNum, stored[0].Type, stored[0].Value, stored[1].Type,
                  stored[1].Value, stored[2].Type, stored[2].Value, stored[3].Type, stored[3].Value)

    std::vector<Buff> Buffs() const {
        std::vector<Buff> buffs;
        for (const Buff& buff : stored)
            if (buff.Type != 0) buffs.push_back(buff);
        return buffs;
    }
};
