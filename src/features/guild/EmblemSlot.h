#pragma once
#include "engine/Component.h"

class Kit2dSlicedSprite;
struct GuildEmblem;

/// Shows a guild's emblem.
class EmblemSlot : public Component {
public:
    Ref<Kit2dSlicedSprite> BG;
    void Init(const GuildEmblem& emblem);
    void NameFields(Fields& f) override;
};
