#include "features/guild/windows/GuildSkill.h"

#include "engine/Pending.h"

COMPONENT(GuildSkill);

void GuildSkill::Init() { PENDING("the guild's skills"); }
