#pragma once
#include "game/guild/GuildType.h"

class GSObject;

/// The player's application to a guild.
struct GuildRequestData {
    int seq = 0, guildId = 0;
    GuildEmblem emblem;
    std::string guildName;
    E_GUILD_TYPE type() const { return GetGuildEType(emblem); }
    static GuildRequestData Read(const GSObject& record);
};

/// Another player's application to the hero's guild.
struct ApproveData {
    int sequence = 0, uid = 0, cid = 0;
    std::string name;
    uint8_t job = 0, gender = 0;
    int16_t level = 0;
    static ApproveData Read(const GSObject& record);
};
