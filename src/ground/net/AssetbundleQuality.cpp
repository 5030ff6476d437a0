#include "ground/net/AssetbundleQuality.h"

#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/net/NetworkManager.h"

AssetbundleQuality AssetbundleQualityConfig::DecideByMemory(int memoryMB) {
    const auto config = CustomConfig::DefaultConfigSetting();
    const auto setting = config ? config->IntroUiSetting() : DefaultConfigSetting::IntroUISetting{};
    using enum AssetbundleQuality;
    return memoryMB <= setting.lowFXQualityMemory ? Low : memoryMB <= setting.midFXQualityMemory ? Mid : High;
}

void AssetbundleQualityConfig::Set(AssetbundleQuality quality) {
    *Current = quality;
    OrvaneServerInfo& server = NetworkManager::Instance()->orvaneServerInfo;
    server.SetQuality(std::string(EnumName(quality)));
    server.RefreshInfo();
}
