#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

/// How monster models turn when they move.
class MonsterMovementSetting : public DataAsset {
public:
    bool doRotateMovement = false;
    float baseRotateAngle = 0; // how many degrees the models are turned towards the viewer
    float rotTime = 0.2f;

    void NameFields(Fields& f) override;
};

CONFIG_SETTING(MonsterMovementSetting, MonsterMovementSetting);
