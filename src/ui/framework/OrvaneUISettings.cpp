/*
 * Binds prohibitedWordSetting to the field name by which it is looked up.
 */
#include "ui/framework/OrvaneUISettings.h"

#include "engine/Fields.h"

void OrvaneUISettings::NameFields(Fields& fields) {
    fields("prohibitedWordSetting", prohibitedWordSetting);
    PENDING("the other window settings");
}
