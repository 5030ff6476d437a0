#pragma once
#include <cstdint>
#include <string>

/// The device's phone number, and calls into the phone's native code.
namespace MDNManager {

/// The phone number sent to the game server: the start of the device's id, unless another number was set.
std::string MDN();
void SetMDN(std::string number);

inline constexpr int64_t MB = 1048576, GB = 1024 * MB;
std::string memoryFormatter(int64_t bytes); // "1.00 GB"

// This build doesn't read these values from the phone.
inline std::string GetMdn() { return {}; }
inline int64_t TotalDiskSpaceInBytes() { return 100 * GB; }
inline int64_t FreeDiskSpaceInBytes() { return 100 * GB; }
inline int64_t UsedDiskSpaceInBytes() { return 100 * GB; }
inline int64_t TotalDiskExternalSpaceInBytes() { return 100 * GB; }
inline int64_t FreeDiskExternalSpaceInBytes() { return 100 * GB; }
inline int64_t UsedDiskExternalSpaceInBytes() { return 100 * GB; }
inline std::string GetCountryCode(std::string defaultCountry) { return defaultCountry; }
inline float GetBatteryLeft() { return 1; }
inline void ShowXcodeLog(const std::string&) {}
inline void CopyToClipboard(const std::string&) {}
inline void ShowDialog(const auto&...) {}
inline void ShowWebView(const auto&...) {}
inline void initMemorySizePlugin() {}
inline void initCustomPlugin(bool /*isDebug*/) {}

std::string TotalDiskSpace(bool isInternal);
std::string FreeDiskSpace(bool isInternal);
std::string UsedDiskSpace(bool isInternal);

} // namespace MDNManager
