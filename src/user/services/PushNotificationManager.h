#pragma once
#include "engine/DateTime.h"
#include "engine/Vector.h"

/// The phone's notifications: those that the server sends, and the alarms that the game sets itself.
namespace PushNotificationManager {

// From the server.

/// Registers this phone with the edition's service. The first question after the token does it too.
void Start();
/// Whether the token is known, or none is needed.
bool IsInitialized();
std::string pushToken(); // for the game server; empty until it is known

// Alarms. Each kind has one, known by its number.

enum class PushNotificationType : int {
    POTION_FULL = 1, PET_INVENTORY_EXPAND = 2, ITEM_INVENTORY_EXPAND = 3, DEFAULT_MAX = 4, RESERVEDTO = 100,
};
enum class SmallIcon : int { Bell = 0, Clock = 1, Event = 2, Heart = 3, Message = 4, Star = 5 };

/// What an alarm of this kind says.
struct PushNotification {
    PushNotificationType type;
    const char *title, *msg;
    Color smallIconColor;
    SmallIcon smallIcon;
    bool useAppIcon;
    static const PushNotification* Get(PushNotificationType type); // null for the last two
};

/// The game sets no alarm: it only takes earlier ones away.
inline void SendPushAlarm(PushNotificationType, int64_t /*milliseconds*/) {}
/// The potions, or their refilling, have changed.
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
// None of these does anything where the edition or the player has switched alarms off.
void Send(int id, TimeSpan delay, const std::string& title, const std::string& message, Color smallIconColor,
          SmallIcon smallIcon, bool useAppIcon);
int SendCustom(const LocalNotificationRequest& request); // its id; 0 if the player wants none
void Cancel(int id);
inline void Cancel(PushNotificationType type) { Cancel(static_cast<int>(type)); }
void CancelAll();

std::string GetSmallIconName(SmallIcon icon);
int ColotToInt(Color color); // 0xRRGGBB

} // namespace PushNotificationManager
