/*
 * Collects what the field should announce in two lists, queue for the boxes and itemRow for gained
 * things. The methods that show something all end in AddNotification and differ in the type, time
 * and text that they fill in.
 */
#include "hud/NotificationUI.h"

#include "data/tables/sets/NotificationType.h"
#include "hud/BattleFieldUI.h"

COMPONENT(NotificationUI);

Ref<NotificationUI> NotificationUI::OfField() {
    const auto display = BattleFieldUI::Instance();
    // The result can be null in both cases, without a display and with one that has no
    // notification box, so callers must check it.
    return display ? display->notificationUI : nullptr;
}

void NotificationUI::AddNotification(NotificationInfo addNoti) {
    PENDING("showing notifications", queue.push_back(std::move(addNoti)));
}

void NotificationUI::ShowSmallNotification(const std::string& text, std::function<void()> afterHide) {
    // Passes a show time of 0, as its callers can't choose one.
    PENDING("small notifications", AddNotification({NotificationType::BASIC, 0, 0, text, "", std::move(afterHide)}));
}

void NotificationUI::PutItem(const GiftData& gift) { PENDING("the row of gained things", itemRow.push_back(gift)); }

void NotificationUI::ShowItemNotification(const std::string& title, std::function<void()> afterWork, float showTime) {
    AddNotification({NotificationType::ITEM_ACCEPT, 0, showTime, title, "", std::move(afterWork)});
}

void NotificationUI::ShowItemNotification(const GiftData& gift, const std::string& title,
                                          std::function<void()> afterWork, float showTime) {
    // The gift goes into the row before its title is queued, so that it is there when the title's
    // turn comes.
    PutItem(gift);
    ShowItemNotification(title, std::move(afterWork), showTime);
}
