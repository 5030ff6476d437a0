#pragma once
#include "game/effects/CObjectPool.h"
#include "game/effects/EffectPoolTable.h"

/// The sizes of the effect pools. Loaded from the template EffectPoolData.
class EffectPoolData : public Component {
public:
#define ROW(type, field, root) ObjPoolData field;
    EFFECT_POOLS(ROW)
#undef ROW
    void NameFields(Fields& f) override;
};
