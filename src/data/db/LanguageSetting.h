#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// The languages that the settings window offers.
class LanguageSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("languages of the settings window"); }
    void Init() { PENDING("order of the languages"); }
};
