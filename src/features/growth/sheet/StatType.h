#pragma once
#include "ground/core/EnumBaseType.h"

#include <vector>

/// Stats that can be explained, with the text ids of their titles and descriptions.
#define STAT_TYPES(ROW)                \
    ROW(None, 0, 0)                    \
    ROW(BattlePower, 560000, 550000)   \
    ROW(Attack, 560001, 550001)        \
    ROW(Defense, 560002, 550002)       \
    ROW(MagicDefense, 560003, 550003)  \
    ROW(CriticalPoint, 560004, 550004) \
    ROW(CriticalDamage, 560005, 550005) \
    ROW(Accuracy, 560006, 550006)      \
    ROW(HP, 560007, 550007)            \
    ROW(FP, 560008, 550008)            \
    ROW(MP, 560009, 550008)            \
    ROW(Strength, 560010, 550009)      \
    ROW(Inteligence, 560011, 550010)   \
    ROW(Agility, 560012, 550011)       \
    ROW(Luck, 560013, 550012)          \
    ROW(Dodge, 560014, 550013)         \
    ROW(MaxAttack, 560015, 550014)     \
    ROW(SkillAttack, 560016, 550015)

struct StatType : EnumBaseType<StatType, int, int> {
    ENUM_ROWS(StatType, STAT_TYPES)
};

/// A list of stats to explain, in display order.
struct StatShowable {
    std::vector<const StatType*> datas;
    void AddStatData(const StatType* newType) { datas.push_back(newType); }
    std::vector<std::pair<std::string, std::string>> GetTexts() const; // titles and descriptions
};

/// The stats of the character sheet.
struct CharacterInfoStatDesc : StatShowable {
    CharacterInfoStatDesc();
};
