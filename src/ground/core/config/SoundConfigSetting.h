#pragma once
#include "engine/DataAsset.h"
#include "engine/Fields.h"

/// How loud each kind of sound is.
class SoundConfigSetting : public DataAsset {
public:
    struct Setting {
        float CorrectionValue = 1; // factor for the volume in this edition
        float DefaultValue = 0.5f; // a new player's volume, 0 to 1
        void NameFields(Fields& f) {
            f("correctionValue", CorrectionValue);
            f("defaultValue", DefaultValue);
        }
    };
    Setting BGSetting, SESetting, IllustrationSetting, CharSetting;
    float MaxBGMVolumeRateInQuestDialog = 1; // how loud music is during a talk, relative to the voices
    float MaxBmgVolumeRateFadeDuration = 0.33f;

    void NameFields(Fields& f) override {
        f("BGSetting", BGSetting);
        f("SESetting", SESetting);
        f("IllustrationSetting", IllustrationSetting);
        f("CharSetting", CharSetting);
        f("maxBmgVolumeRateInQuestDialog", MaxBGMVolumeRateInQuestDialog);
        f("maxBmgVolumeRateFadeDuration", MaxBmgVolumeRateFadeDuration);
    }
};
