#pragma once
#include <functional>
#include <string>

/// Information about the phone, and its functions.
namespace Device {

/// Stays the same as long as the app is installed: 32 hexadecimal digits, with hyphens in older installations.
std::string UniqueId();

/// Opens a page in the system's browser or store.
void OpenUrl(const std::string& url);
/// For tests: until the run ends, addresses are passed to this function instead.
void SetUrlOpener(std::function<void(const std::string&)> opener);

/// Vibrates once; the phone decides how long.
void Vibrate();
/// Set by the platform code; a desktop has none.
void SetVibrator(std::function<void()> pulse);

enum class Reachability : int { NotReachable = 0, MobileData = 1, LocalNetwork = 2 };
/// How the device is connected to the internet. The platform code reports each change; a desktop is always on a local
/// network.
Reachability NetworkReachability();
void SetNetworkReachability(Reachability reachability);

} // namespace Device
