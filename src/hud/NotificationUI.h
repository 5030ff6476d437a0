#pragma once
#include "engine/Pending.h"
#include "data/tables/items/GiftData.h"
#include "engine/Component.h"

#include <functional>

struct NotificationType;

struct NotificationInfo {
    const NotificationType* type = nullptr;
    int id = 0;
    float showTime = 0;
    std::string text1, text2;
    std::function<void()> afterWork;
};

/// The boxes over the field that tell of gains and events.
class NotificationUI : public Component {
public:
    void TurnOn() { PENDING("showing notifications"); }
    void TurnOff() { PENDING("showing notifications"); }
    /// Absent while there is no field display.
    static Ref<NotificationUI> OfField();

    void AddNotification(NotificationInfo addNoti);
    void ShowSmallNotification(const std::string& text, std::function<void()> afterHide = {});
    /// Into the item row, which the next acceptance shows under its title.
    void PutItem(const GiftData& gift);
    void ShowItemNotification(const std::string& title, std::function<void()> afterWork, float showTime);
    void ShowItemNotification(const GiftData& gift, const std::string& title, std::function<void()> afterWork,
                              float showTime);

    // What waits to be shown.
    std::vector<NotificationInfo> queue;
    std::vector<GiftData> itemRow;
};
