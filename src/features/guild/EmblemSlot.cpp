#include "features/guild/EmblemSlot.h"

#include "engine/Pending.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(EmblemSlot);

void EmblemSlot::Init(const GuildEmblem&) { PENDING("guilds' emblems"); }
void EmblemSlot::NameFields(Fields& f) { f("BG", BG); }
