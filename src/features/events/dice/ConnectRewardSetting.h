#pragma once
#include "engine/Fields.h"
#include "ground/core/config/IOrvaneUISetting.h"

/// Whether this edition sells additional dice rolls.
struct ConnectRewardSetting : UISetting<UISettingType::ConnectReward> {
    bool showPremiumButton = true;
    void NameFields(Fields& f) { f("showPremiumButton", showPremiumButton); }
};
