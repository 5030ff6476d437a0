/*
 * Ties the comparison mode to its key in the data.
 */
#include "ground/core/config/ProhibitedWordSetting.h"

#include "engine/Fields.h"

void ProhibitedWordSetting::NameFields(Fields& fields) { fields("_comparison", _comparison); }
