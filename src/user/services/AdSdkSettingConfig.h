#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

#include <string>
#include <vector>

/// The ids of this app for the ad service and the ad networks it uses. If a network's id is empty, it isn't used.
struct AdSdkSettings {
    struct AdMobSetting {
        std::string AppId, UnitId;
        void NameFields(Fields& f);
    };
    struct VungleSetting {
        std::string UserId;
        std::vector<std::string> Placements;
        void NameFields(Fields& f);
    };
    struct AdColonySetting {
        std::string UserId, ZoneId, GDPRConsent;
        void NameFields(Fields& f);
    };
    AdMobSetting AdMob;
    VungleSetting Vungle;
    AdColonySetting AdColony;
    bool IsTest = false;
    std::vector<std::string> TestDevices; // unused
    void NameFields(Fields& f);
};

/// Settings for rewarded ads.
class AdSdkSettingConfig : public DataAsset {
public:
    AdSdkSettings Live_Android, Live_iOS, QA;
    void NameFields(Fields& f) override;
};

CONFIG_SETTING(AdSdkSettingConfig, AdSdkSettingConfig);
