#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "ground/data/tables/items/GiftData.h"
#include "user/badges/NotificationInfo.h"

#include <memory>
#include <optional>

class GSObject;
class IOrvaneGoods;
class Notification_Middle2;
class NotificationBase;
struct ItemGameData;

/// The boxes over the field that tell of gains and events.
///     if (const auto notices = NotificationUI::OfField()) notices->ShowSmallNotification(text);
class NotificationUI : public Component, public IBFUI {
public:
    using Action = std::function<void()>;
    /// Absent while there is no field display.
    static Ref<NotificationUI> OfField();

    /// Into the box of its type. While the stack's own object is off it is held, until TurnOn.
    void AddNotification(NotificationInfo addNoti);

    // Single lines.
    void ShowSmallNotification(const std::string& text, Action afterHide = {});
    void ShowSmallNotification_Force(const std::string& text, Action afterHide = {}); // also while it is turned off
    /// News: it waits for open windows, unless it is none by then.
    void ShowSystemMessageNotify(const std::string& message, std::function<bool()> isStillNews = {});
    /// Not the first or last count.
    void ShowQuestCounter(const std::string& title, int count, int maxCount, std::function<bool()> isStillSo = {});
    // The server's pushes, which the chat hands on.
    void ShowSystemMsg(const GSObject& message);
    void ShowDropMsg(const GSObject& message);

    // Gains: what is put shows under the title of the next ShowItemNotification. No title means "sent by mail".
    void PutItem(const GiftData& gift);
    void PutItem(const std::shared_ptr<IOrvaneGoods>& owned); // an item with its count, a pet, a piece of furniture
    void PutItem(const ItemGameData* item);
    void ShowItemNotification(const std::string& title, Action afterWork, float showTime, NewsWorth worth = {});
    template <class Gain>
    void ShowItemNotification(const Gain& gain, const std::string& title, Action afterWork, float showTime) {
        PutItem(gain);
        ShowItemNotification(title, std::move(afterWork), showTime);
    }
    void ShowItemNotification(uint8_t giftType, int gift, int count, const std::string& title, Action afterWork,
                              float showTime) {
        ShowItemNotification(GiftData(giftType, gift, count), title, std::move(afterWork), showTime);
    }
    /// It lies in his mailbox, which is told until he has looked there.
    void ShowMailedGift(const GiftData& gift, const std::string& title, Action afterWork = {});
    void AttendanceNotification(); // the day's reward, once

    /// Calls back as soon as the display shows and no draw waits for its reply, unless the news isn't worth it by then.
    static Routine CoWaitingForNotification(Action callback, NewsWorth worth = {});
    static bool& waitServerNotification();

    void Init();
    void TurnOn();
    void TurnOff(); // what the boxes show and hold is dropped
    void BeforeDestroy() override;
    void NameFields(Fields& f) override;

    Ref<NotificationBase> serverNotification, notification_Upper, system_notification_Upper, notification_Middle,
        notification_Bottom;
    Ref<Notification_Middle2> notification_Middle2;
    AnimationCurve notificationMiddleAnimeCurve;

private:
    Ref<NotificationBase> BoxOf(const NotificationType* type) const;
    void ShowMapName();
    void OnEndMapLoad();
    void OnChangeTopPositionZ();

    Ref<SceneObject> HidableNotification;
    std::vector<NotificationInfo> receiveNotiQueue;
    std::optional<NotificationInfo> mapNotification; // waits for the start of play
    int arrivals = 0;                                // a place's name ends with the next
};
