#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

#include <string>
#include <vector>

/// What the ads service and the networks behind it know this app by. An empty id leaves that one out.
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
    std::vector<std::string> TestDevices; // not consulted
    void NameFields(Fields& f);
};

/// Rewarded advertising.
class AdSdkSettingConfig : public DataAsset {
public:
    AdSdkSettings Live_Android, Live_iOS, QA;
    void NameFields(Fields& f) override;
};

CONFIG_SETTING(AdSdkSettingConfig, AdSdkSettingConfig);
