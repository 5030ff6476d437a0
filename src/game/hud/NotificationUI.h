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

/// The boxes over the field that show rewards and events.
///     if (const auto notices = NotificationUI::OfField()) notices->ShowSmallNotification(text);
class NotificationUI : public Component, public IBFUI {
public:
    using Action = std::function<void()>;
    /// Null if there is no HUD.
    static Ref<NotificationUI> OfField();

    /// Shows a notice in the box for its type. Dropped while notices are turned off, except for forced ones.
    void AddNotification(NotificationInfo addNoti);

    // One-line notices.
    void ShowSmallNotification(const std::string& text, Action afterHide = {});
    void ShowSmallNotification_Force(const std::string& text, Action afterHide = {}); // even if notices are turned off
    /// Waits until open windows are closed. Dropped if isStillNews returns false by then.
    void ShowSystemMessageNotify(const std::string& message, std::function<bool()> isStillNews = {});
    /// Shows a quest's progress, such as 3 of 10. Shows nothing for 0 or the full count.
    void ShowQuestCounter(const std::string& title, int count, int maxCount, std::function<bool()> isStillSo = {});
    // Messages from the server, passed on by the chat.
    void ShowSystemMsg(const GSObject& message);
    void ShowDropMsg(const GSObject& message);

    // Rewards. Everything added with PutItem is shown by the next ShowItemNotification, under its title. An empty title
    // means "sent by mail".
    void PutItem(const GiftData& gift);
    // `owned` can be an item with its count, a pet or furniture
    void PutItem(const std::shared_ptr<IOrvaneGoods>& owned);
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
    /// Announces a gift in the mailbox, unless the player has looked there in the meantime.
    void ShowMailedGift(const GiftData& gift, const std::string& title, Action afterWork = {});
    void AttendanceNotification(); // shows today's attendance reward, once

    /// Calls `callback` as soon as the HUD is visible and no gacha draw is waiting for its reply. If the news expires
    /// before that, `callback` is never called.
    static Routine CoWaitingForNotification(Action callback, NewsWorth worth = {});
    static bool& waitServerNotification();

    void Init();
    void TurnOn();
    void TurnOff(); // drops all current and waiting notices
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
    std::optional<NotificationInfo> mapNotification; // the map's name, shown when play starts
    int arrivals = 0;                                // the number of maps entered, used to remove an old map's name
};
