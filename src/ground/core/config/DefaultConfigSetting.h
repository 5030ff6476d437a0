#pragma once
#include "engine/DataAsset.h"
#include "ground/core/NamedEnum.h"

#include <cstdint>

/// Default settings for the title screen, the download screen and the sound.
class DefaultConfigSetting : public DataAsset {
public:
    /// Which voice acting the story has.
    NAMED_MEMBER_ENUM(UseVoiceState, int, None = 0, CV = 1, Halden_JapanCV = 2)
    /// Up to which memory, in MB, a device gets low or medium quality. The title screen may let the player choose.
    struct IntroUISetting {
        bool showFxQualitySelectPopup = false;
        int lowFXQualityMemory = 1000, midFXQualityMemory = 3000;
        void NameFields(Fields& f);
    };

    UseVoiceState UseVoice() const { return useVoice; }
    bool DefaultOutlineEffectShowValue() const { return defaultOutlineEffectShowValue; }
    const IntroUISetting& IntroUiSetting() const { return introUISetting; }
    // the minigame is offered if more bytes than this must be downloaded
    int64_t MinimumSizeForStartMiniGame() const { return minimumSizeForStartMiniGame; }
    bool EnableDeviceChange() const { return enableDeviceChange; } // whether an account can move to another device

    void NameFields(Fields& f) override;

private:
    UseVoiceState useVoice{};
    bool defaultOutlineEffectShowValue = true;
    IntroUISetting introUISetting;
    int64_t minimumSizeForStartMiniGame = 0;
    bool enableDeviceChange = false;
};
