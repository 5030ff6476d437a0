#pragma once
#include "app/services/ads/AdSdkSettingConfig.h"

/// Decides between live and trial settings of ads and tracking.
namespace AdSdkSettingSelector {

/// All builds but the live ones for the world's or Japan's servers.
bool IsQAMode();
AdSdkSettings GetSetting(); // empty in an edition without ads

/// The ads service shows trial ads to the device of this id.
std::string GetAndroidAdMobID();
inline std::string GetTestDeviceId() { return GetAndroidAdMobID(); }
std::string Md5Sum(const std::string& strToEncrypt);

} // namespace AdSdkSettingSelector
