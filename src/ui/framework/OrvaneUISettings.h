#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// The settings that windows are given when they open.
class OrvaneUISettings : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("window settings", static_cast<void>(0)); }
    void Init() { PENDING("window settings by type", static_cast<void>(0)); }
};
