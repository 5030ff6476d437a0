#pragma once
#include "engine/Pending.h"

#include <string>

namespace PushNotificationManager {

/// Whether the token is known, or none is needed.
inline bool IsInitialized() { return PENDING("push messages", true); }
inline std::string pushToken() { return PENDING("push messages", std::string()); }
/// Sets the phone's alarm for when the potions will be full.
inline void EnlistPotion(int curCount, float leftTime) { PENDING("local notifications"); }

} // namespace PushNotificationManager
