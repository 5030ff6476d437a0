#pragma once
#include "ground/data/db/Record.h"

/// A guild level, and the experience needed for it.
struct GuildStatusData {
    uint8_t guild_level_type, level;
    int exppoint, skill_point;
    ALL_COLUMNS(guild_level_type, level, exppoint, skill_point)
};
