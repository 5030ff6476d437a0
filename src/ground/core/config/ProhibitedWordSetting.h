/*
 * Carries the string comparison to use for prohibited words, ordinal by default, in the form of a
 * UI setting.
 */
#pragma once
#include "engine/Text.h"
#include "ground/core/config/IOrvaneUISetting.h"

class Fields;

/// How an edition finds prohibited words.
struct ProhibitedWordSetting : UISetting<UISettingType::ProhibitedWord> {
    StringComparison _comparison = StringComparison::Ordinal;
    StringComparison Comparison() const { return _comparison; }
    void NameFields(Fields& fields);
};
