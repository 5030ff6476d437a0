#pragma once
#include "ground/core/NamedEnum.h"
#include "ground/data/db/Record.h"

enum class OptionType : int;

NAMED_ENUM(E_POWER_VALUE_TYPE, int, OPTION = 0, ATTACK = 1, DEFENCE = 2, SKILL_DMG = 3, MAGIC_DEFENCE = 4, NONE = 5)

/// A row of "PowerValueData".
struct PowerValueData_DB {
    int id;
    uint8_t type;
    int16_t option_type_id;
    float source_per_value;
    static constexpr const char* TableName = "PowerValueData";
    COLUMNS(id, type, option_type_id, source_per_value)
};

/// The battle power for each point of an option or basic stat.
struct PowerValueData {
    int m_nId;
    E_POWER_VALUE_TYPE m_ePowerValueType;
    OptionType m_eOptionType; // only if the type is OPTION
    float m_fRate;
};
