/*
 * Picks the ad settings by server type and the build's live flag, and derives the id that marks
 * this device for trial ads.
 */
#include "app/services/ads/AdSdkSettingSelector.h"

#include "engine/Crypto.h"
#include "engine/Text.h"
#include "engine/device/Device.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/net/NetworkManager.h"

bool AdSdkSettingSelector::IsQAMode() {
    using enum eOrvaneServerType;
    const OrvaneServerInfo& server = NetworkManager::Instance()->orvaneServerInfo;
    // GLOBAL_SERVICE in a live build gives false; a type that isn't listed gives true whatever the
    // flag says.
    for (const auto live : {GLOBAL_SERVICE, JPN_TEST, JPN_STAGING, JPN_SERVICE, JPN_BETA})
        if (server.serverType == live) return !server.IsLiveBuild;
    return true;
}

AdSdkSettings AdSdkSettingSelector::GetSetting() {
    const auto config = CustomConfig::AdSdkSettingConfig();
    // The null check comes first, as both other branches read config.
    return !config ? AdSdkSettings{} : IsQAMode() ? config->QA : config->Live_Android;
}

std::string AdSdkSettingSelector::GetAndroidAdMobID() { return Text::ToUpper(Md5Sum(Device::UniqueId())); }

std::string AdSdkSettingSelector::Md5Sum(const std::string& text) {
    return Crypto::ToHex(Crypto::Md5({reinterpret_cast<const uint8_t*>(text.data()), text.size()}));
}
