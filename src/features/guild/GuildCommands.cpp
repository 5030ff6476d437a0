#include "features/guild/GuildCommands.h"

#include "engine/Pending.h"
#include "game/field/MultiGameManager.h"

void GuildCommands::GetGuildSkillList(std::function<void()>) { PENDING("guild skills"); }
