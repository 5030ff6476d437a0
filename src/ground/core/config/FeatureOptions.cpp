/*
 * Looks up feature switches by number and writes the list as text.
 */
#include "ground/core/config/FeatureOptions.h"

#include "engine/Fields.h"

void Feature::NameFields(Fields& f) {
    f("_number", _number);
    f("_description", _description);
    f("_isUsed", _isUsed);
}
std::string Feature::ToString() const { return ToJson(*this).Dump(); }

void FeatureOptions::NameFields(Fields& f) { f("_features", _features); }

bool FeatureOptions::ContainFeature(int featureNumber) const {
    // The first entry with the number decides: if 3037 is listed as off and then again as on, the
    // result is false.
    for (const Feature& each : _features)
        if (each.Number() == featureNumber) return each.IsUsed();
    return false;
}

std::string FeatureOptions::ToString() const {
    std::string text;
    // The separator is added only after the first entry.
    for (const Feature& each : _features) text += (text.empty() ? "" : ", ") + each.ToString();
    return "[" + text + "]";
}
