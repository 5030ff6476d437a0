#include "user/chat/MegaphoneSetting.h"

#include "engine/Fields.h"
#include "ground/data/bundles/BundledConfig.h"

void MegaphoneSetting::NameFields(Fields& f) {
    f("doCoolSeparately", doCoolSeparately);
    f("basicMegaphoneCoolTime", basicMegaphoneCoolTime);
    f("luxuryMegaphoneCoolTime", luxuryMegaphoneCoolTime);
}

Ref<IMegaphoneSetting> MegaphoneSetting::GetNull() {
    const auto setting = Resources::Create<MegaphoneSetting>();
    setting->doCoolSeparately = true;
    setting->basicMegaphoneCoolTime = setting->luxuryMegaphoneCoolTime = 60;
    return setting;
}

static const bool loadsMegaphones = CustomConfig::OnLoadBundled.Add([] {
    const auto setting = CustomConfig::LoadFromBundles<MegaphoneSetting>("MegaphoneSetting");
    CustomConfig::SetMegaphoneSettings(setting ? Ref<IMegaphoneSetting>(setting) : MegaphoneSetting::GetNull());
});
