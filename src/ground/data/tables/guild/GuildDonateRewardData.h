#pragma once
#include "ground/data/db/Record.h"

/// One step of the rewards for what a guild has donated in a day.
struct GuildDonateRewardData {
    int guild_attr; // type of the guild's emblem
    int donate_point;
    uint8_t donate_reward_step;
    uint8_t gift_type;
    int gift;
    uint8_t gift_option;
    int item_count;
    ALL_COLUMNS(guild_attr, donate_point, donate_reward_step, gift_type, gift, gift_option, item_count)
};
