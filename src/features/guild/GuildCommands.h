#pragma once
#include <functional>

namespace GuildCommands {

void GetGuildSkillList(std::function<void()> onDone = {});

} // namespace GuildCommands
