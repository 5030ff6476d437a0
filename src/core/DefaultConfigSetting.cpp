/*
 * Pairs each setting with the name it goes by in the data, and gives the voice states names. The
 * outer NameFields hands over introUISetting whole, whose own NameFields lists its members.
 */
#include "core/DefaultConfigSetting.h"

#include "engine/Fields.h"

std::string_view EnumName(DefaultConfigSetting::UseVoiceState state) {
    static constexpr std::string_view names[] = {"None", "CV", "Halden_JapanCV"};
    // A negative state becomes a huge number here, so one check covers both ends.
    const auto place = static_cast<size_t>(state);
    return place < std::size(names) ? names[place] : "";
}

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
