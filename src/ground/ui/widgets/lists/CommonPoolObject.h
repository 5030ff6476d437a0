#pragma once
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/lists/ISlot.h"

/// A piece of a line, for pooling.
class CommonPoolObject : public Component, public ISlot {
public:
    Ref<Kit2dSlicedSprite> spriteSliced;
    Ref<Kit2dSprite> spriteBase;
    std::string m_strKey;

    void NameFields(Fields& f) override {
        f.Optional("spriteSliced", spriteSliced);
        f.Optional("spriteBase", spriteBase);
        f("m_strKey", m_strKey);
    }
};
