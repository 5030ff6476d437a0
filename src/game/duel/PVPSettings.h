#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

/// What players may do to each other.
class PVPSettings : public DataAsset {
public:
    bool enableDuel = false; // whether a tapped player's menu offers duels
    void NameFields(Fields& f) override;
};

CONFIG_SETTING(PVPSettings, PVPSettings);
