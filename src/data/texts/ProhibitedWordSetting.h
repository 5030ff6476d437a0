#pragma once
#include "engine/Text.h"

class Fields;

/// How an edition finds prohibited words.
struct ProhibitedWordSetting {
    StringComparison _comparison = StringComparison::Ordinal;
    StringComparison Comparison() const { return _comparison; }
    void NameFields(Fields& fields);
};
