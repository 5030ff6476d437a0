#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class Notification_Middle2;
class NotificationBase;

/// Shows the rewards that the player gets by pressing a button in a window: immediately, over that window. Other
/// rewards are news, and wait until no window is open (NotificationUI::ShowItemNotification).
///     notices->PutItem(item);
///     WindowAnswers::ShowItems(title, 3);
class WindowAnswers : public Component {
public:
    static constexpr float Depth = -689; // in front of all windows except system windows

    // If no window is open, these show normal notices over the field.
    static void ShowItems(const std::string& title, float seconds); // all that were added with PutItem
    static void ShowItems(const std::string& title, float seconds, std::function<void()> afterWork);
    static void ShowItems(const GiftData& gift, const std::string& title, float seconds);
    static void Say(const std::string& title, const std::string& line, float seconds);

    void OnWake() override;
    void OnDisable() override; // so that the next hero doesn't see this one's rewards
    void NameFields(Fields& f) override;

private:
    static Ref<WindowAnswers> OverWindow();
    Ref<NotificationBase> lines;
    Ref<Notification_Middle2> gains;
};
