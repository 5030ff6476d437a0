#pragma once
#include "ground/data/db/Record.h"

/// A quest that the members of a guild complete together.
struct GuildQuestData {
    int16_t guild_quest_id;
    int guild_quest_name_id;
    uint8_t guild_attr;
    int guild_quest_start_count;
    uint8_t guild_quest_type; // an eQuestCompleteType
    int guild_quest_count;
    int guild_donate_point, recv_user_point; // for the guild, and for each member
    int16_t next_guild_quest_id;
    COLUMNS(guild_quest_id, guild_quest_name_id, guild_attr, guild_quest_start_count, guild_quest_type,
            guild_quest_count, guild_donate_point, recv_user_point, next_guild_quest_id)
};
