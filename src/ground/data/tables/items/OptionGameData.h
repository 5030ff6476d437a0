#pragma once
#include "engine/DateTime.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/items/OptionType.h"

#include <optional>

struct OptionData;

enum class BuffExeType : int { SKILL_ETC = 0, ITEM = 1, ATTACK = 2, CRT_ATTACK = 3, ATTACK_BY = 4, CRT_ATTACK_BY = 5 };
enum class TimeLimit : int { None = 0, FixedDate = 1, Individual = 2 };

/// A bonus or effect from an item, set, socket, pet or buff. `rand` is the random step that it got.
struct OptionGameData {
    /// Creates a placeholder for an option that isn't in the table.
    explicit OptionGameData(int id = 0) : id(id) {}
    explicit OptionGameData(const OptionData& baseData);

    int id;
    std::string desc;    // name of the option; for WEAPON_DAMAGE and EXEC_OPTION_ITEM_EQUIP a text with {0} and {1}
    bool isError = true; // true for a placeholder
    OptionType optionType{};
    int optionValueExtra = 0; // for EXEC_OPTION_ITEM_EQUIP a WeaponType, for WEAPON_DAMAGE a value in tenths
    BuffExeType buffExecuteType{};
    uint8_t optionUnit = 0;      // 0: plain numbers; otherwise tenths of a percent
    int optionDefaultValue = 0;  // for EXEC_OPTION_ITEM_EQUIP the id of another option
    int16_t optionValueRate = 0; // added per step
    int optionRandMax = 0;       // the highest step
    TimeLimit timeLimitType{};
    DateTime timeLimitDate; // only for FixedDate
    int timeLimitDay = 0;   // only for Individual

    bool IsValidOption() const { return id > 0; }

    int GetOptionValueInt(int rand) const { return optionDefaultValue + rand * optionValueRate; } // as stored
    float GetOptionValue(int rand) const; // tenths become percent
    std::string GetValueString(int rand) const;                                                   // "1,250" or "5.0%"

    /// The whole line: "Attack 50". For a limited option, includes the time left.
    std::string GetOptionString(bool bForcedInteger) const { return GetOptionString(0, bForcedInteger); }
    std::string GetOptionString(int rand, bool bForcedInteger, std::optional<HexColor> valueColor = {}) const;
    /// The line for the whole range of steps: "Attack 30 ~ 50".
    std::string GetOptionRangeString() const;

    /// The value of a socket's steps, without the default value: "10~25", "1.5%".
    void GetOptionStr(int randMin, int randMax, std::string& optionName, std::string& range) const;
    void GetOptionStr(int rand, std::string& optionName, std::string& range) const;
};
