#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// How monsters move.
class MonsterMovementSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("monster movement settings"); }
};
