#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class EmblemSlot;
class Kit2dSprite;
struct GuildData;
struct GuildEmblem;

/// Shows a guild: emblem, name and type, and in larger templates also its members and master.
class GuildSummary : public Component {
public:
    void Show(const GuildData& guild);
    void Show(const std::string& name, const GuildEmblem& emblem); // for guilds of which nothing else is known
    Ref<EmblemSlot> Emblem() const { return emblem; }
    void NameFields(Fields& f) override;

private:
    Ref<EmblemSlot> emblem;
    Ref<CustomTextMesh> guildName, typeName, memberCount, masterName;
    Ref<Kit2dSprite> typeIcon;
};
