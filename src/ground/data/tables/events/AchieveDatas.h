#pragma once
#include "ground/data/tables/items/GiftData.h"

struct AchieveContentType;
struct AchieveData;

enum class eAchieveCategoryType : int { None = 0, Daily = 1, Weekly = 2, Monthly = 3, Always = 4, Event = 5 };

/// An achievement: the count to reach, and the reward.
struct AchieveDatas {
    AchieveDatas() = default;
    explicit AchieveDatas(const AchieveData& row);

    int id = 0, name_id = 0;
    std::string name; // the name, a double quote, the description
    eAchieveCategoryType categoryType{};
    int contents_type = 0;
    int groupId = 0, groupSeq = 0;
    int count = 0;
    GiftData giftData;
    int gift = 0;

    const AchieveContentType* contentType() const;
    int64_t CategoryAndGroup() const;
};
