#pragma once
#include "engine/Fields.h"
#include "ground/core/config/IOrvaneUISetting.h"

/// Some editions don't sell throws of the dice.
struct ConnectRewardSetting : UISetting<UISettingType::ConnectReward> {
    bool showPremiumButton = true;
    void NameFields(Fields& f) { f("showPremiumButton", showPremiumButton); }
};
