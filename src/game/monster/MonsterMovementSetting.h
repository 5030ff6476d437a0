#pragma once

#include "engine/DataAsset.h"
#include "engine/Fields.h"

/// How monsters turn their models.
class MonsterMovementSetting : public DataAsset {
public:
    bool doRotateMovement = false;
    float baseRotateAngle = 0; // degrees from the way that they go towards the viewer
    float rotTime = 0.2f;

    void NameFields(Fields& f) override {
        f("doRotateMovement", doRotateMovement);
        f("baseRotateAngle", baseRotateAngle);
        f("rotTime", rotTime);
    }
};
