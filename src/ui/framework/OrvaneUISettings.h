#pragma once
#include "data/texts/ProhibitedWordSetting.h"
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// The settings that windows are given when they open.
class OrvaneUISettings : public DataAsset {
public:
    ProhibitedWordSetting prohibitedWordSetting;
    float PortraitCameraZoomFactor = 1;

    void NameFields(Fields& fields) override;
    void Init() { PENDING("window settings by type"); }
};
