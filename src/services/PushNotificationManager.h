#pragma once
#include "engine/Pending.h"

#include <string>

namespace PushNotificationManager {

/// Whether the token is known, or none is needed.
inline bool IsInitialized() { return PENDING("push messages", true); }
inline std::string pushToken() { return PENDING("push messages", std::string()); }

} // namespace PushNotificationManager
