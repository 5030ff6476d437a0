#include "ground/core/config/ContentsActivationSetting.h"

#include "engine/Fields.h"

void ContentsActivationSetting::NameFields(Fields& f) {
#define SWITCH(field, Property, value) f(#field, field);
    CONTENTS_SWITCHES(SWITCH)
#undef SWITCH
}
