#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// How the tutorial runs.
class TutorialSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("tutorial settings"); }
};
