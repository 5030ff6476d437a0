/*
 * Makes the install tracking settings a data asset, with NameFields overridden.
 */
#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// Install tracking.
class TrackerSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("install tracking settings"); }
};
