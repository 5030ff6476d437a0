#pragma once
#include "engine/Pending.h"
#include "game/user/records/AppearanceValue.h"

/// The rules of the costume book.
class CostumeBookService {
public:
    static int16_t ExtractAppearId(int appearance) { return AppearanceValue::Of(appearance).code; }
    static int16_t ExtractColor(int appearance) { return AppearanceValue::Of(appearance).color; }
    /// What a look is registered under; no two looks share one.
    static int AppearKey(int16_t appearId, uint8_t itemType) { return appearId * 256 + itemType; }
    static int GetApplicatedEffectType(int rank) { return PENDING("the effects of costume ranks", 0); }
};
