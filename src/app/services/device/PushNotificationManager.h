#pragma once
#include "engine/Pending.h"

#include <cstdint>
#include <string>

namespace PushNotificationManager {

/// Whether the token is known, or none is needed.
inline bool IsInitialized() { return PENDING("push messages", true); }
inline std::string pushToken() { return PENDING("push messages", std::string()); }
enum class PushNotificationType : int { ITEM_INVENTORY_EXPAND, PET_INVENTORY_EXPAND };
/// An alarm of the phone, in so many milliseconds.
inline void SendPushAlarm(PushNotificationType, int64_t milliseconds) { PENDING("local notifications"); }
inline void Cancel(PushNotificationType) { PENDING("local notifications"); }
/// Sets the phone's alarm for when the potions will be full.
inline void EnlistPotion(int curCount, float leftTime) { PENDING("local notifications"); }

} // namespace PushNotificationManager
