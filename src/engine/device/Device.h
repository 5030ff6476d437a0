#pragma once
#include <functional>
#include <string>

/// What the phone tells of itself.
namespace Device {

/// The same for as long as the app stays installed; 32 hexadecimal digits in groups.
std::string UniqueId();

/// Shows a page in the system's browser or store.
void OpenUrl(const std::string& url);
/// For tests: for the rest of the run pages go to this function instead.
void SetUrlOpener(std::function<void(const std::string&)> opener);

/// One pulse, as long as the phone makes it.
void Vibrate();
/// The platform's layer gives the motor; a desktop has none.
void SetVibrator(std::function<void()> pulse);

enum class Reachability : int { NotReachable = 0, MobileData = 1, LocalNetwork = 2 };
/// How the internet can be reached. The platform's layer tells of every change; a desktop is always on a local network.
Reachability NetworkReachability();
void SetNetworkReachability(Reachability reachability);

} // namespace Device
