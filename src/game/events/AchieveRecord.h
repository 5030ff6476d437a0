#pragma once
#include "ground/data/tables/events/AchieveDatas.h"

/// The binary format of the account's achievements: 4 unused bytes; for each period, its group and the progress of each
/// achievement, or -1 if claimed; a step for each lasting achievement; then the progress of each lasting achievement.
namespace AchieveRecord {

inline constexpr size_t Size = 192;

struct Period {
    eAchieveCategoryType category;
    int places;
    const char* key; // the group's key in the message for a new day
};
inline constexpr Period Periods[] = {{eAchieveCategoryType::Daily, 4, "d"},
                                     {eAchieveCategoryType::Weekly, 5, "w"},
                                     {eAchieveCategoryType::Monthly, 6, "m"}};

inline constexpr int FirstLasting = 40, Steps = 28;
/// The lasting achievements, in the order of the record. The record also contains unused ones.
struct Lasting {
    int key, bytes;
    bool isUsed = true;
};
inline constexpr Lasting Reached[] = {
    {40, 2}, {41, 4}, {42, 4}, {43, 4},        {44, 4},        {45, 4}, {46, 4}, {47, 4},        {48, 4},
    {49, 2}, {50, 4}, {51, 2}, {52, 2, false}, {53, 4},        {54, 4, false}, {55, 1}, {56, 4}, {57, 4},
    {58, 4}, {59, 4}, {60, 4, false}, {61, 4, false}, {62, 4, false}, {63, 4}, {64, 4}, {65, 4}, {66, 4}};

} // namespace AchieveRecord
