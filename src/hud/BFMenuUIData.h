#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// The entries of the field menu.
class BFMenuUIData : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("field menu entries"); }
};
