#pragma once
#include "ground/core/config/IOrvaneUISetting.h"

class Fields;

/// Whether the shops of this edition list what the player has paid, and drawn.
struct HistorySetting : UISetting<UISettingType::History> {
    bool IsAllowGachaHistory = false, IsAllowBillingHistory = false;
    void NameFields(Fields& f);
};
