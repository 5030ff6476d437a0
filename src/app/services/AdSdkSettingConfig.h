/*
 * Makes the advertising settings a data asset, with NameFields as its override.
 */
#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// Rewarded advertising.
class AdSdkSettingConfig : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("advertising settings"); }
};
