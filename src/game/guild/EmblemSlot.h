#pragma once
#include "engine/Component.h"
#include "user/records/GuildEmblem.h"

class Kit2dSlicedSprite;
class Kit2dSprite;

/// Shows a guild's emblem. In a template: {"like": "Guild/Emblem", "$size": 24}.
class EmblemSlot : public Component {
public:
    Ref<Kit2dSlicedSprite> BG; // the frame behind the emblem
    void Init(const GuildEmblem& emblem);
    void Clear();

    const GuildEmblem& Data() const { return data; }
    // These change only one part of the emblem.
    void SetBG(uint8_t shape);
    void SetBGColor(uint8_t color);
    void SetIcon(uint8_t shape);
    void SetIconColor(uint8_t color);

    void NameFields(Fields& f) override;

private:
    void SetBGImage();
    void SetIconImage();
    GuildEmblem data;
    Ref<Kit2dSprite> BackgroundIcon, Icon;
};
