#pragma once
#include "user/records/GuildEmblem.h"

#include <string>

/// The types of guilds, as windows for founding and searching count them. Emblems and messages have chaos before
/// harmony.
enum class E_GUILD_TYPE : int { NEUTRAL = 0, HARMONY = 1, CHAOS = 2 };

std::string GetGuildType(const GuildEmblem& emblem);         // its name
std::string GetGuildTypeIconName(const GuildEmblem& emblem); // a sprite's
E_GUILD_TYPE GetGuildEType(const GuildEmblem& emblem);
uint8_t ConvertGuildType(E_GUILD_TYPE type); // as emblems and messages count it
