#pragma once
#include "user/records/GuildEmblem.h"

#include <string>

class GSObject;
enum class eGuildType : int;

/// One row of the ranking of guilds.
struct GuildRankingData {
    int guildId = 0, ranking = 0;
    std::string guildName, masterName;
    eGuildType guildType{};
    int level = 0; // worked out from its experience
    GuildEmblem emblem;
    static GuildRankingData Read(const GSObject& record);
};
