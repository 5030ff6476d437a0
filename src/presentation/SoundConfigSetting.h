#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// Channels and groups of sound.
class SoundConfigSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("sound settings"); }
};
