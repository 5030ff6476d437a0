#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// Channels and groups of sound.
class SoundConfigSetting : public DataAsset {
public:
    struct Setting {
        float DefaultValue = 0.5f; // a new player's volume, 0 to 1
    };
    Setting BGSetting, SESetting, IllustrationSetting, CharSetting;

    void NameFields(Fields&) override { PENDING("sound settings"); }
};
