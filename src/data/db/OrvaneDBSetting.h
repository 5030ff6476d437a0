#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// How the data bases are opened.
class OrvaneDBSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("settings of the data bases"); }
};
