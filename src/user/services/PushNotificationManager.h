#pragma once
#include "engine/DateTime.h"
#include "engine/Vector.h"

/// The phone's notifications: push messages from the server, and alarms set by the game itself.
namespace PushNotificationManager {

// Push messages from the server.

/// Registers this phone with the edition's push service. The first call of pushToken does this too.
void Start();
/// Whether the token has been received, or none is needed.
bool IsInitialized();
std::string pushToken(); // sent to the game server; empty until it has been received

// Alarms. There is one of each kind, identified by its number.

enum class PushNotificationType : int {
    POTION_FULL = 1, PET_INVENTORY_EXPAND = 2, ITEM_INVENTORY_EXPAND = 3, DEFAULT_MAX = 4, RESERVEDTO = 100,
};
enum class SmallIcon : int { Bell = 0, Clock = 1, Event = 2, Heart = 3, Message = 4, Star = 5 };

/// The contents of an alarm.
struct PushNotification {
    PushNotificationType type;
    const char *title, *msg;
    Color smallIconColor;
    SmallIcon smallIcon;
    bool useAppIcon;
    static const PushNotification* Get(PushNotificationType type); // null for the last two types
};

/// Does nothing: the game no longer sets alarms, and only cancels old ones.
inline void SendPushAlarm(PushNotificationType, int64_t /*milliseconds*/) {}
/// Call this when the number of potions or their refill time has changed.
void EnlistPotion(int curCount, float leftTime);

struct LocalNotificationRequest {
    int Id = 0;
    TimeSpan Delay;
    std::string Title, Message, Ticker;
    bool Sound = false, Vibrate = false, Light = false;
    ::PushNotificationManager::SmallIcon SmallIcon{};
    Color SmallIconColor;
    std::string LargeIcon;
};
// These do nothing if the edition has no alarms. The first two also need the player's permission.
void Send(int id, TimeSpan delay, const std::string& title, const std::string& message, Color smallIconColor,
          SmallIcon smallIcon, bool useAppIcon);
// returns the alarm's id, or 0 if the player has turned alarms off
int SendCustom(const LocalNotificationRequest& request);
void Cancel(int id);
inline void Cancel(PushNotificationType type) { Cancel(static_cast<int>(type)); }
void CancelAll();

std::string GetSmallIconName(SmallIcon icon);
int ColotToInt(Color color); // 0xRRGGBB

} // namespace PushNotificationManager
