#pragma once
#include "engine/device/Device.h"

/// The device's number, which the game server gets as the phone number.
namespace MDNManager {

inline std::string MDN() { return Device::UniqueId().substr(0, 20); }

} // namespace MDNManager
