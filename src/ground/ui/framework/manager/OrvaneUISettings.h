#pragma once
#include "engine/DataAsset.h"
#include "ground/data/texts/ProhibitedWordSetting.h"
#include "ground/ui/framework/manager/IOrvaneUISetting.h"

#include <memory>
#include <vector>

struct UIControlType;

/// The settings that windows are given when they open, and a few loose values.
class OrvaneUISettings : public DataAsset {
public:
    OrvaneUISettings();
    ~OrvaneUISettings();

    ProhibitedWordSetting prohibitedWordSetting;
    float PortraitCameraZoomFactor = 1;
    float ControlGuideTime = 10;
    int ControlGuideLevel = 10;

    void NameFields(Fields& f) override;
    void Init();
    /// Null if there is none of that kind.
    const IOrvaneUISetting* GetSetting(UISettingType settingType) const;
    /// Those that a window type asks for.
    std::vector<const IOrvaneUISetting*> GetSettings(const UIControlType* uiControlType) const;

private:
    struct OfFeatures;
    std::unique_ptr<OfFeatures> features;
    std::vector<const IOrvaneUISetting*> uiSettings;
};
