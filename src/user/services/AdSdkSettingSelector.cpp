#include "user/services/AdSdkSettingSelector.h"

#include "engine/Crypto.h"
#include "engine/Text.h"
#include "engine/device/Device.h"
#include "user/services/AdSdkSettingConfig.h"

AdSdkSettings AdSdkSettingSelector::GetSetting() {
    const auto config = CustomConfig::AdSdkSettingConfig();
    return !config ? AdSdkSettings{} : IsQAMode() ? config->QA : config->Live_Android;
}

std::string AdSdkSettingSelector::GetAndroidAdMobID() { return Text::ToUpper(Md5Sum(Device::UniqueId())); }

std::string AdSdkSettingSelector::Md5Sum(const std::string& text) {
    return Crypto::ToHex(Crypto::Md5({reinterpret_cast<const uint8_t*>(text.data()), text.size()}));
}
