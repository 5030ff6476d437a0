#pragma once
#include <functional>
#include <string>

struct NotificationType;

/// Something to tell the player. Its type picks the box.
struct NotificationInfo {
    const NotificationType* type = nullptr;
    int id = 0;         // of the item, pet or quest; or the rank
    float showTime = 0; // seconds; the upper boxes have their own
    std::string text1, text2;
    std::function<void()> afterWork; // once: when its showing ends, or its box is quit
    bool endsWithMap = false;        // it tells of the place, and goes first
};
