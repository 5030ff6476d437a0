#pragma once
#include "ground/net/QAMode.h"
#include "user/services/AdSdkSettingConfig.h"

/// Decides between live and trial settings of ads.
namespace AdSdkSettingSelector {

using Project::IsQAMode;
AdSdkSettings GetSetting(); // empty in an edition without ads

/// The ads service shows trial ads to the device of this id.
std::string GetAndroidAdMobID();
inline std::string GetTestDeviceId() { return GetAndroidAdMobID(); }
std::string Md5Sum(const std::string& strToEncrypt);

} // namespace AdSdkSettingSelector
