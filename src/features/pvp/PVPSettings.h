#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// The PVP arena.
class PVPSettings : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("PVP settings"); }
};
