#pragma once
#include "engine/DataAsset.h"

/// The settings of the databases that come with the app. There is nothing to set: paths are fixed, and the key comes
/// from the server.
class OrvaneDBSetting : public DataAsset {
public:
    void NameFields(Fields&) override {}
};
