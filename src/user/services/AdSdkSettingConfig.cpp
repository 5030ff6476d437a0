#include "user/services/AdSdkSettingConfig.h"

#include "engine/Fields.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/data/bundles/BundledConfig.h"

void AdSdkSettings::AdMobSetting::NameFields(Fields& f) {
    f("AppId", AppId);
    f("UnitId", UnitId);
}
void AdSdkSettings::VungleSetting::NameFields(Fields& f) {
    f("UserId", UserId);
    f("Placements", Placements);
}
void AdSdkSettings::AdColonySetting::NameFields(Fields& f) {
    f("UserId", UserId);
    f("ZoneId", ZoneId);
    f("GDPRConsent", GDPRConsent);
}
void AdSdkSettings::NameFields(Fields& f) {
    f("AdMob", AdMob);
    f("Vungle", Vungle);
    f("AdColony", AdColony);
    f("IsTest", IsTest);
    f("TestDevices", TestDevices);
}
void AdSdkSettingConfig::NameFields(Fields& f) {
    f("Live_Android", Live_Android);
    f("Live_iOS", Live_iOS);
    f("QA", QA);
}

static const bool loadsAdSdkSettingConfig = CustomConfig::OnLoadBundled.Add([] {
    const auto switches = CustomConfig::ContentsActivationSetting();
    if (switches && switches->OpenAdMob())
        CustomConfig::SetAdSdkSettingConfig(CustomConfig::LoadFromBundles<AdSdkSettingConfig>("AdSdkSetting"));
});
