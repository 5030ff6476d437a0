#pragma once
#include "engine/Numbers.h"
#include "ground/data/db/Record.h"

enum class GuildSkillType : uint8_t {
    ATK_PER = 0, DEF_PER = 1, DUMMY = 2, GOLD_PER = 3, ITEM_SELL_ELLY_SALE = 4, ITEM = 5, TYPE_COUNT = 6,
};

/// One level of a guild skill.
struct GuildSkillData {
    int guild_skill_id, name_id;
    uint8_t guild_skill_type;
    int pre_guild_skill_id, next_guild_skill_id; // previous and next level, or 0
    int need_guild_point;
    uint8_t guild_skill_level, limit_min_level;
    int value;        // in thousandths
    std::string icon; // the sprite's name is "guild_icon_" plus this
    COLUMNS(guild_skill_id, name_id, guild_skill_type, pre_guild_skill_id, next_guild_skill_id, need_guild_point,
            guild_skill_level, limit_min_level, value, icon)

    GuildSkillType SkillType() const { return GuildSkillType{guild_skill_type}; }
    /// For a skill that changes prices: the amount that it adds to this price or takes off it.
    int ShareOf(int price) const {
        return value > 0 ? ToInt(static_cast<float>(value) * 0.001f * static_cast<float>(price)) : 0;
    }
};
