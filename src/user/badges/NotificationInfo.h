#pragma once
#include "user/badges/NewsWorth.h"
#include "ground/data/tables/items/GiftData.h"

#include <string>
#include <vector>

struct NotificationType;

/// Something to tell the player. Its type picks the box.
struct NotificationInfo {
    const NotificationType* type = nullptr;
    int id = 0;         // of the item, pet or quest; or the rank
    float showTime = 0; // seconds; the upper boxes have their own
    std::string text1, text2;
    std::function<void()> afterWork; // once: when its showing ends, it is dropped, or its box is quit
    NewsWorth worth;
    bool goesFirst = false;      // ahead of all other news
    std::vector<GiftData> gains; // shown below the title
};
