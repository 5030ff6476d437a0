#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/items/OptionType.h"

#include <vector>

/// A health level, and the options that a character gets from this level on.
struct HealthData {
    struct Buff {
        uint8_t Type = 0; // 0: none
        int Value = 0;
        ::OptionType OptionType() const { return static_cast<::OptionType>(Type); }
    };
    static constexpr int BUFF_SIZE = 4;

    int Level, NeedExp, IconID, DescID;
    uint8_t Grade;
    Buff options[BUFF_SIZE];
    ALL_COLUMNS(Level, NeedExp, IconID, DescID, Grade, options[0].Type, options[0].Value, options[1].Type,
                options[1].Value, options[2].Type, options[2].Value, options[3].Type, options[3].Value)

    /// The options in use, in column order.
    std::vector<Buff> Buffs() const {
        std::vector<Buff> buffs;
        for (const Buff& option : options)
            if (option.Type != 0) buffs.push_back(option);
        return buffs;
    }
};
