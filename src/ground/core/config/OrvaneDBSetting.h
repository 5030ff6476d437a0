#pragma once
#include "engine/DataAsset.h"

/// The settings of the data bases that come with the app. Nothing about them can be set: paths are fixed, and the key
/// comes from the server.
class OrvaneDBSetting : public DataAsset {
public:
    void NameFields(Fields&) override {}
};
