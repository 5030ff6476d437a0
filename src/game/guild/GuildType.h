#pragma once
#include "user/records/GuildEmblem.h"

#include <string>

/// Guild types, numbered as in the windows for creating and searching guilds. In emblems and messages, chaos comes
/// before harmony.
enum class E_GUILD_TYPE : int { NEUTRAL = 0, HARMONY = 1, CHAOS = 2 };

std::string GetGuildType(const GuildEmblem& emblem);         // the name of the emblem's guild type
std::string GetGuildTypeIconName(const GuildEmblem& emblem); // the name of the sprite for the emblem's guild type
E_GUILD_TYPE GetGuildEType(const GuildEmblem& emblem);
uint8_t ConvertGuildType(E_GUILD_TYPE type); // the number used in emblems and messages
