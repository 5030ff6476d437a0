#pragma once
#include "user/badges/NewsWorth.h"
#include "ground/data/tables/items/GiftData.h"

#include <string>
#include <vector>

struct NotificationType;

/// A notification for the player. Its type decides in which box it appears.
struct NotificationInfo {
    const NotificationType* type = nullptr;
    int id = 0;         // id of the item, pet or quest; or a rank
    float showTime = 0; // seconds; ignored by the upper boxes
    std::string text1, text2;
    // called once, after the notification was shown or dropped; never if its box's parent was hidden when it was added
    std::function<void()> afterWork;
    NewsWorth worth;
    bool goesFirst = false;      // before all other notifications
    std::vector<GiftData> gains; // shown below the title
};
