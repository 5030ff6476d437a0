#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// The items that the gacha shops promote.
class GachaPromotionItemSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("gacha promotion settings"); }
};
