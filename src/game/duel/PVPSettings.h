#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

/// What players may do to each other.
class PVPSettings : public DataAsset {
public:
    bool enableDuel = false; // the touch popup offers them
    void NameFields(Fields& f) override;
};

CONFIG_SETTING(PVPSettings, PVPSettings);
