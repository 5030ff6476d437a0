#pragma once
#include "ground/data/tables/events/AchieveDatas.h"

/// How the account's achievements travel: 4 unused bytes; for each period its group and what was reached at each place
/// of it, -1 once claimed; a step for each lasting content; then what each of those has reached.
namespace AchieveRecord {

inline constexpr size_t Size = 192;

struct Period {
    eAchieveCategoryType category;
    int places;
    const char* key; // of its group in the message of a new day
};
inline constexpr Period Periods[] = {{eAchieveCategoryType::Daily, 4, "d"},
                                     {eAchieveCategoryType::Weekly, 5, "w"},
                                     {eAchieveCategoryType::Monthly, 6, "m"}};

inline constexpr int FirstLasting = 40, Steps = 28;
/// In this order. Those marked unused come all the same.
struct Lasting {
    int key, bytes;
    bool isUsed = true;
};
inline constexpr Lasting Reached[] = {
    {40, 2}, {41, 4}, {42, 4}, {43, 4},        {44, 4},        {45, 4}, {46, 4}, {47, 4},        {48, 4},
    {49, 2}, {50, 4}, {51, 2}, {52, 2, false}, {53, 4},        {54, 4, false}, {55, 1}, {56, 4}, {57, 4},
    {58, 4}, {59, 4}, {60, 4, false}, {61, 4, false}, {62, 4, false}, {63, 4}, {64, 4}, {65, 4}, {66, 4}};

} // namespace AchieveRecord
