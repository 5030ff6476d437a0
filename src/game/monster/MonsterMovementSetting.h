#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

/// How monsters turn their models.
class MonsterMovementSetting : public DataAsset {
public:
    bool doRotateMovement = false;
    float baseRotateAngle = 0; // degrees from the way that they go towards the viewer
    float rotTime = 0.2f;

    void NameFields(Fields& f) override;
};

CONFIG_SETTING(MonsterMovementSetting, MonsterMovementSetting);
