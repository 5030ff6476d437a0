#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/core/config/ProhibitedWordSetting.h"

#include <map>
#include <memory>
#include <vector>

/// The settings that are passed to windows when they open, and a few single values.
class OrvaneUISettings : public DataAsset {
public:
    OrvaneUISettings();

    /// Registers the setting class of a window. Use it in the window's .cpp file:
    ///     static const bool hasSetting = OrvaneUISettings::Holds<BingoPopup::Setting>();
    /// A new kind of setting also needs a value of UISettingType and a line in ForEach. It is only passed to windows
    /// whose rows in UIControlTypeTable.h list it.
    template <class Setting>
    static bool Holds() {
        Makers()[Setting::Kind] = []() -> std::unique_ptr<IOrvaneUISetting> { return std::make_unique<Setting>(); };
        return true;
    }

    ProhibitedWordSetting prohibitedWordSetting;
    float PortraitCameraZoomFactor = 1;
    float ControlGuideTime = 10;
    int ControlGuideLevel = 10;

    void NameFields(Fields& f) override;
    void Init();
    /// Null if there is none of that kind.
    const IOrvaneUISetting* GetSetting(UISettingType settingType) const;
    /// The settings of these kinds, for a window that needs several.
    std::vector<const IOrvaneUISetting*> GetSettings(const std::vector<UISettingType>& kinds) const;

private:
    using Maker = std::unique_ptr<IOrvaneUISetting> (*)();
    static std::map<UISettingType, Maker>& Makers();
    void ForEach(auto visit);

    std::map<UISettingType, std::unique_ptr<IOrvaneUISetting>> ofWindows;
    std::vector<const IOrvaneUISetting*> uiSettings;
};
