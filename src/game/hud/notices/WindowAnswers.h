#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class Notification_Middle2;
class NotificationBase;

/// What a window's own button has brought is its answer: it is told over that window, at once. What comes by itself is
/// news and waits until no window is open (NotificationUI::ShowItemNotification).
///     notices->PutItem(item);
///     WindowAnswers::ShowItems(title, 3);
class WindowAnswers : public Component {
public:
    static constexpr float Depth = -689; // in front of all windows but the system's

    // Without an open window these are notices of the field.
    static void ShowItems(const std::string& title, float seconds); // all that has been put
    static void ShowItems(const std::string& title, float seconds, std::function<void()> afterWork);
    static void ShowItems(const GiftData& gift, const std::string& title, float seconds);
    static void Say(const std::string& title, const std::string& line, float seconds);

    void OnWake() override;
    void OnDisable() override; // the next character isn't shown this one's
    void NameFields(Fields& f) override;

private:
    static Ref<WindowAnswers> OverWindow();
    Ref<NotificationBase> lines;
    Ref<Notification_Middle2> gains;
};
