#pragma once
#include "ground/net/QAMode.h"
#include "user/services/AdSdkSettingConfig.h"

/// Chooses between live and test settings for ads.
namespace AdSdkSettingSelector {

using Project::IsQAMode;
AdSdkSettings GetSetting(); // empty if this edition has no ads

/// The ad service shows test ads on the device with this id.
std::string GetAndroidAdMobID();
inline std::string GetTestDeviceId() { return GetAndroidAdMobID(); }
std::string Md5Sum(const std::string& strToEncrypt);

} // namespace AdSdkSettingSelector
