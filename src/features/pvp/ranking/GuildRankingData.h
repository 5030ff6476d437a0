#pragma once
#include "user/records/GuildEmblem.h"

#include <string>

class GSObject;
enum class eGuildType : int;

/// A row of the guild ranking.
struct GuildRankingData {
    int guildId = 0, ranking = 0;
    std::string guildName, masterName;
    eGuildType guildType{};
    int level = 0; // calculated from the guild's experience
    GuildEmblem emblem;
    static GuildRankingData Read(const GSObject& record);
};
