#pragma once
#include "engine/Vector.h"

#include <string>

struct BuffData;
enum class OptionType : int;

enum class BuffType : int { BUFF = 0, DEBUFF = 1 };
enum class BuffSystemType : int { NORMAL = 0, PARTY = 1, EVENT = 2, SHOP = 3 };
enum class BuffSaveType : int { NONE = 0, SAVE = 1, EVENT = 2 };
enum class eBuffEffectPositionType : int {
    UPPER_LEFT = 0, UPPER_CENTER = 1, UPPER_RIGHT = 2, MIDDLE_LEFT = 3, MIDDLE_CENTER = 4, MIDDLE_RIGHT = 5,
    LOWER_LEFT = 6, LOWER_CENTER = 7, LOWER_RIGHT = 8,
};

/// A buff or debuff with its texts, colours and flags.
struct BuffGameData {
    BuffGameData() = default;
    explicit BuffGameData(int id) : id(id), isError(true) {} // a placeholder for an unknown id
    explicit BuffGameData(const BuffData& baseData);

    int id = 0;
    bool isError = false;
    std::string name, desc;
    int buff_group = 0; // a new buff replaces the active one of its group
    BuffType eBuffType{};
    eBuffEffectPositionType eBuffPosType{};
    OptionType eBuffOptionType{};
    BuffSystemType eBuffSysType{};
    BuffSaveType eBuffSaveType{};
    std::string effect_icon;
    int effect_position_group = 0;
    bool isOverlapEffect = false, isShareEffect = false;
    int16_t value1 = 0, value2 = 0;
    int duration = 0; // in milliseconds
    int soundId = 0;
    Color32 inLineColor{0, 0, 0, 0}, outLineColor{0, 0, 0, 0};
    std::string start_effect, loop_effect, end_effect;
    uint8_t value_unit = 0; // not 0: value1 is in tenths of a percent
    bool isIncrease = false;

    Color32 inLineColor32() const { return inLineColor; }
    Color32 outLineColor32() const { return outLineColor; }
    bool IsPercentOptionValue() const { return value_unit != 0; }
    std::string GetValueString(bool abs) const;       // "12,000" or "15.5%"
    std::string GetFormatValueString(bool abs) const; // the description with this value filled in
};
