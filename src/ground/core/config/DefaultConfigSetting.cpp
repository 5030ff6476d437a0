/*
 * Ties the default settings, including the nested ones for the intro, to the keys of their data.
 * The strings are independent of the members, so renaming a member must leave its string alone.
 */
#include "ground/core/config/DefaultConfigSetting.h"

#include "engine/Fields.h"

void DefaultConfigSetting::IntroUISetting::NameFields(Fields& f) {
    f("showFxQualitySelectPopup", showFxQualitySelectPopup);
    f("lowFXQualityMemory", lowFXQualityMemory);
    f("midFXQualityMemory", midFXQualityMemory);
}

void DefaultConfigSetting::NameFields(Fields& f) {
    f("useVoice", useVoice);
    f("defaultOutlineEffectShowValue", defaultOutlineEffectShowValue);
    f("introUISetting", introUISetting);
    f("minimumSizeForStartMiniGame", minimumSizeForStartMiniGame);
    f("enableDeviceChange", enableDeviceChange);
}
