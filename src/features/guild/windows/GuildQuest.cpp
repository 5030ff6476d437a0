#include "features/guild/windows/GuildQuest.h"

#include "engine/Pending.h"

COMPONENT(GuildQuest);

void GuildQuest::Init() { PENDING("the guild's quests"); }
