#pragma once
#include "ground/core/config/IOrvaneUISetting.h"

class Fields;

/// Whether this edition's shops have lists of past payments and gacha draws.
struct HistorySetting : UISetting<UISettingType::History> {
    bool IsAllowGachaHistory = false, IsAllowBillingHistory = false;
    void NameFields(Fields& f);
};
